#include "Game/UI/Minigames/HUDMinigameCanvas.h"

#include "Architecture/States/Binding.h"
#include "engine/ui/rect_transform.h"

namespace nightlatch {

void HUDMinigameCanvas::SetSubHUD(Object& subHUD)
{
    std::vector<Object*> elements;
    for (const auto& element : subHUD.children())
        elements.push_back(element.get());
    for (Object* const element : elements)
        element->setParent(&subHUDContainer->object(), Object::Keep::Local);
    subHUD.setActive(true);
}

void HUDMinigameCanvas::ClearSubHUD()
{
    if (subHUDContainer)
        for (const auto& element : subHUDContainer->object().children())
            element->destroy();
}

void HUDMinigameCanvas::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    d.authored(NAMED(subHUDContainer));
}

} // namespace nightlatch
