"""Clothes are surfaces of their own: the body with room for cloth, folds, and edges cut where the tailor wants them.

What lies under another layer is not built. `edge` fields are negative where there is cloth and give the distance to the nearest hem.
"""
from garment import TOPS, Garment
from legwear import Skirt, Trousers, shoes
from skin import skin_parts


def dress(body):
    """Everything below the chin: clothes from the outside in, then the skin that still shows."""
    bottom = Skirt(body) if body.person.bottom == 'skirt' else Trousers(body)
    parts, outer = [], []
    for depth, layer in reversed(list(enumerate(body.person.wears))):
        garment = Garment(body, layer, TOPS[layer.cut], bottom.field, depth)
        parts += garment.parts(outer)
        outer.append(garment.edge)
    return parts + bottom.parts(outer) + skin_parts(body, outer) + shoes(body)
