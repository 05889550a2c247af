#!/usr/bin/env python3
"""Draws the minimap's picture of the street from its places: draw_map.py > map.svg, then

    convert map.svg -colors 64 PNG8:content/pictures/map_lantern_hill.png

It shows 176 m around (8, 8). The world's x runs up and its z to the left."""
import json, math, re

PIXELS, METRES, MIDDLE = 1536, 176, 8
SCALE = PIXELS / METRES

def read(path):
    text = open(f'content/places/{path}.json').read()
    return json.loads(re.sub(r'("(?:[^"\\]|\\.)*")|//[^\n]*', lambda m: m[1] or '', text))['children']

def place(x, z):
    return PIXELS / 2 - (z - MIDDLE) * SCALE, PIXELS / 2 - (x - MIDDLE) * SCALE

def box(x, z, width, depth, colour, radius=0, turn=0):
    """Its front looks along -z before it is turned; x and z are its middle."""
    left, top = place(x, z)
    w, h = (width, depth) if turn % 180 else (depth, width)
    print(f'<rect x="{left - w * SCALE / 2:.1f}" y="{top - h * SCALE / 2:.1f}" width="{w * SCALE:.1f}" height="{h * SCALE:.1f}" rx="{radius * SCALE:.1f}" fill="{colour}"/>')

print(f'<svg xmlns="http://www.w3.org/2000/svg" width="{PIXELS}" height="{PIXELS}" stroke="none"><rect width="100%" height="100%" fill="#1d2549"/>')
things = read('street') + read('block') + read('estate')
houses = [t for t in things if t.get('template', '').startswith('props/houses/')]

def ahead(house, metres):  # towards its back
    x, _, z = house['position']
    turn = math.radians(house.get('rotation', [0, 0, 0])[1])
    return x + math.sin(turn) * metres, z + math.cos(turn) * metres

for house in houses:
    box(*ahead(house, 3.8), 13.2, 17.6, '#27375a', 0.8, house.get('rotation', [0, 0, 0])[1])

roads = next(t for t in things if 'RoadGraph' in t.get('components', {}))['components']['RoadGraph']
nodes = [[x, z] for x, _, z in roads['nodes']]
for width, colour in ((12.4, '#4b5688'), (7.5, '#323c6b')):
    lines = [(nodes[a], nodes[b]) for a, b in roads['edges']] + [(nodes[-1], [-90, -32])]
    for a, b in lines:
        (x1, y1), (x2, y2) = place(*a), place(*b)
        print(f'<line x1="{x1:.1f}" y1="{y1:.1f}" x2="{x2:.1f}" y2="{y2:.1f}" stroke="{colour}" stroke-width="{width * SCALE:.1f}" stroke-linecap="round"/>')

for mark in things:
    if mark.get('template') == 'props/street/lane_mark':
        box(mark['position'][0], mark['position'][2], 0.25, 2.7, '#7a84b8', 0, mark.get('rotation', [0, 0, 0])[1])
    if mark.get('template') == 'props/street/crossing':
        for i in range(7):
            box(mark['position'][0] + (i - 3) * 1.05, mark['position'][2], 0.6, 2.8, '#98a2cf')

for house in houses:
    turn = house.get('rotation', [0, 0, 0])[1]
    box(*ahead(house, -2.2), 1.1, 4.2, '#4b5688', 0, turn)
    box(*ahead(house, 4.1), 9.9, 8.9, '#10173a', 0.6, turn)
    box(*ahead(house, 4.1), 9.5, 8.5, '#8a94c8', 0.5, turn)
for tree in things:
    if tree.get('template') in ('props/plants/tree', 'props/plants/pine'):
        x, y = place(tree['position'][0], tree['position'][2])
        print(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{1.7 * SCALE:.1f}" fill="#2f5c63"/><circle cx="{x - 3:.1f}" cy="{y - 3:.1f}" r="{SCALE:.1f}" fill="#3d6d70"/>')
print('</svg>')
