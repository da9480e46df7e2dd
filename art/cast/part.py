"""One piece of a person, from the drawing board to the file."""
from dataclasses import dataclass, field as default

import numpy as np

from mesh import Mesh


@dataclass
class Part:
    """`paint` gives the colour (linear) at points with normals; it is painted into the person's picture. Parts too small for that,
    such as eyes, have `colours` for their points instead."""
    name: str
    mesh: Mesh
    group: str                   # face, hair or body: what the game can show and hide
    paint: object = None
    colours: np.ndarray = None
    normals: np.ndarray = None
    bone: str = None             # what carries it; without one the position decides
    skirt: bool = False          # hangs from the hips and follows the thighs
    cloth: bool = False
    detail: float = 1.0          # how finely it is painted
    solid: object = None         # the same as a closed distance field, for the body far away
    shapes: dict = default(default_factory=dict)  # mood -> displacement of the points
    occlusion: np.ndarray = None
    on_head: np.ndarray = None   # points that the head carries, wherever they are

    def __post_init__(self):
        if self.normals is None:
            self.normals = self.mesh.smooth_normals()

    def mirrored(self):
        """The same on the body's right."""
        side = np.array((-1, 1, 1))
        paint = self.paint and (lambda p, n: self.paint(p * side, n * side))
        bone = 'r' + self.bone[1:] if self.bone and self.bone[0] == 'l' else self.bone
        return Part(self.name, self.mesh.mirrored(), self.group, paint, self.colours, self.normals * side, bone, self.skirt, self.cloth, self.detail,
                    shapes={mood: moved * side for mood, moved in self.shapes.items()})
