"""The hands that a player sees all night. They are sculpted half closed and bent back to the skeleton's rest afterwards: so they
are right as a fist and around a glass, and only a flat hand, which is seen for moments, pays for the bending.

The space of this file is `Body.on_hand`: from the wrist along the fingers, from index to little finger, out of the back.
"""
import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

from body import ARM_AXES, WRIST
from fields import box, bump, cone, ellipsoid, normals, onto, step, union, v
from mesh import Mesh, cut, surface, thinned
from part import Part
from skeleton import FINGERS, joints, weights
from skin import bare_from
from wristband import worn

TRIANGLES = 4800           # a hand with its forearm
SCULPTED = .82             # how far closed
APART = (15, 5, -6, -19)   # degrees between the fingers while the surface is made: what touches would grow together
NAIL = v(.80, 0, .60)      # the thumb's, in its joints' space
THUMB = ('Thumb1', 'Thumb2', 'Thumb3')
WARMER = 1.45              # shade: so close to the eye it needs more depth than a body's

# Degrees of the three joints of index, middle, ring and little finger.
FIST = ((84, 106, 48), (88, 106, 46), (90, 105, 46), (92, 103, 46))
# Where the thumb's three bones point, and their nail's side.
THUMB_FIST = (((.90, -.21, -.38), (-.30, -.85, .10)), ((.74, .45, -.50), (.25, -.75, -.55)), ((.36, .93, .04), (.45, -.12, -.88)))


def unit(a):
    return a / np.linalg.norm(a, axis=-1, keepdims=True)


def turn(axis, degrees):
    a, c, s = unit(np.asarray(axis, float)), np.cos(np.radians(degrees)), np.sin(np.radians(degrees))
    k = np.array(((0, -a[2], a[1]), (a[2], 0, -a[0]), (-a[1], a[0], 0)))
    return np.eye(3) + s * k + (1 - c) * k @ k


class Rig:
    """The hand's sixteen joints, at rest and bent."""

    def __init__(self, body):
        bones = {bone.name[1:]: bone for bone in joints(body) if bone.name[0] == 'l'}
        self.names = ['Hand'] + [f'{finger}{i}' for finger in FINGERS for i in (1, 2, 3)]
        self.parent = {name: 'Hand' if name[-1] == '1' else name[:-1] + str(int(name[-1]) - 1) for name in self.names[1:]}
        self.place = {name: body.on_hand(bones[name].head[None])[0] for name in self.names}
        self.frame = {name: ARM_AXES @ bones[name].frame for name in self.names}
        self.tip = {finger: fingers[3] for finger, fingers in zip(FINGERS, body.fingers())}
        self.radius = {finger: fingers[4] for finger, fingers in zip(FINGERS, body.fingers())}

    def bent(self, turns):
        """`turns`: joint -> turn in its own space. Gives every joint's frame and place."""
        frames, places = {'Hand': self.frame['Hand']}, {'Hand': self.place['Hand']}
        for name, parent in self.parent.items():
            rest = self.frame[parent].T
            frames[name] = frames[parent] @ rest @ self.frame[name] @ turns.get(name, np.eye(3))
            places[name] = places[parent] + frames[parent] @ rest @ (self.place[name] - self.place[parent])
        return frames, places

    def thumb(self, directions):
        """Turns that point the thumb's bones along `directions`."""
        out, parent, at = {}, 'Hand', self.frame['Hand']
        local = np.stack((NAIL, v(0, 1, 0), np.cross((0, 1, 0), NAIL)), 1)
        for name, (along, nail) in zip(THUMB, directions):
            along = unit(v(*along))
            nail = unit(v(*nail) - along * (along @ v(*nail)))
            wanted = np.stack((nail, along, np.cross(along, nail)), 1) @ local.T
            out[name] = (at @ self.frame[parent].T @ self.frame[name]).T @ wanted
            parent, at = name, wanted
        return out

    def closed(self, fingers, thumb, apart=(0, 0, 0, 0)):
        turns = dict(thumb)
        for finger, angles, aside in zip(FINGERS, fingers, apart):
            for i, angle in enumerate(angles, 1):
                turns[f'{finger}{i}'] = turn((0, 0, 1), -aside if i == 1 else 0) @ turn((1, 0, 0), -angle)
        return turns


def partly(turns, share):
    """Part of the way from rest."""
    out = {}
    for name, m in turns.items():
        angle = np.degrees(np.arccos(np.clip((np.trace(m) - 1) / 2, -1, 1)))
        axis = v(m[2, 1] - m[1, 2], m[0, 2] - m[2, 0], m[1, 0] - m[0, 1])
        out[name] = turn(axis, angle * share) if angle > 1e-3 else np.eye(3)
    return out


# ---- shape

def palm(q):
    out = box(q + np.column_stack((0 * q[:, 0], 0 * q[:, 0], .16 * np.maximum(q[:, 0] - .042, 0))), (.049, -.001, .002), (.039, .0420, .0142), .0125)
    out = union(out, ellipsoid(q, (.030, -.024, -.011), (.035, .019, .0175)), .012)        # ball of the thumb
    out = union(out, ellipsoid(q, (.034, .029, -.009), (.036, .013, .013)), .012)
    out = union(out, ellipsoid(q, (.056, -.034, -.002), (.024, .011, .011)), .010)        # the muscle between thumb and index finger
    for y in (-.0340, -.0112, .0116, .0335):
        out = union(out, cone(q, (.026, y * .42, .0135), (.083, y, .0098), .0018, .0044), .0045)   # tendons
    return out


def knuckles(q, size=1.0):
    out = None
    for x, y, r in ((.0862, -.0340, .0106), (.0876, -.0112, .0114), (.0842, .0116, .0106), (.0768, .0335, .0096)):
        one = ellipsoid(q, (x, y, .0064), (r * size, r * .80, r * .92))
        out = one if out is None else np.minimum(out, one)
    return out


def finger(rig, name, q, frames, places):
    """One finger: bones with flesh on the inside, thicker at the joints."""
    r, out = rig.radius[name], None
    ends = [places[f'{name}{i}'] for i in (1, 2, 3)]
    last = rig.place[name + '3'] - rig.tip[name]
    ends.append(ends[2] + frames[name + '3'] @ (rig.frame[name + '3'].T @ -last))
    thumb = name == 'Thumb'
    widths = ((1.12, .98), (1.00, .94), (1.00, .80)) if not thumb else ((1.0, 1.0), (1.0, .96), (1.04, .82))
    for i in range(3):
        a, b, frame = ends[i], ends[i + 1], frames[f'{name}{i + 1}']
        one = cone(q, a, b, r * widths[i][0], r * widths[i][1])
        length = np.linalg.norm(b - a)
        inside = -frame[:, 2] if not thumb else -frame @ NAIL
        middle = a + (b - a) * (.52 if i < 2 else .62)
        u = (q - middle) @ frame
        pad = ellipsoid(u + (inside @ frame) * -r * .26, (0, 0, 0), (r * .96, length * .50, r * .92))
        one = union(one, pad, .003)
        out = one if out is None else union(out, one, .0022)
    for i in (1, 2):  # knuckles
        back = frames[f'{name}{i + 1}'][:, 2] + frames[f'{name}{i}'][:, 2] if not thumb else (frames[f'{name}{i + 1}'] + frames[f'{name}{i}']) @ NAIL
        out = union(out, np.linalg.norm(q - ends[i] - unit(back) * r * .16, axis=1) - r * .97, .003)
    return out


def forearm(body, q):
    """Two bones side by side at the wrist, muscles below the elbow, more of them on the thumb's side."""
    p = q * body.hand_size + (WRIST, 0, 0)
    along, strong = p[:, 0], 1 + .35 * body.muscle
    wrist = bump(along, WRIST - .012, .055)
    radius = body.arm_radius(along) * (1 - .07 * wrist) + .0040 * strong * bump(along, .400, .045)
    flat = step(.40, .55, along) * .30
    swell = .0035 * strong * bump(along, .405, .045)
    out = np.hypot((p[:, 1] + swell) / (1 + flat * .62), p[:, 2] / (1 - flat)) - radius
    out = np.maximum(out, np.maximum(along - WRIST - .004, .24 - along))
    out = union(out, ellipsoid(p, (WRIST - .022, .0235 * body.hand_size / 1.22, .012), (.013, .0085, .0095)), .012)   # the bone on the little finger's side
    if body.person.wrist:
        out = out - worn(body, along, .0016)[0]
    for y in (-.006, .005):
        out = union(out, cone(p, (WRIST - .085, y, -.0215), (WRIST - .006, y * .7, -.0185), .0025, .0030), .006)
    return out / body.hand_size


def whole(rig, body, q, frames, places, only=None):
    """`only` leaves the other fingers out: those that touch don't melt together."""
    out = union(forearm(body, q), cone(q, (-.03, 0, 0), (.02, 0, 0), .0215, .021), .016)
    out = union(out, palm(q), .020)
    out = union(out, knuckles(q), .0045)
    fingers = None
    for name in FINGERS if only is None else only:
        one = finger(rig, name, q, frames, places)
        fingers = one if fingers is None else np.minimum(fingers, one)
    return out if fingers is None else union(out, fingers, .0052)


# ---- the mesh

class Hand:
    def __init__(self, body, triangles=TRIANGLES, cell=.0021):
        self.body, self.rig = body, Rig(body)
        self.depth = 1.5                      # of its picture: so near, and through a bar's haze, skin loses its drawing
        rig = self.rig
        self.fist = rig.closed(FIST, rig.thumb(THUMB_FIST))
        open_ = rig.closed(((4, 8, 6),) * 4, {}, APART)
        open_['Thumb1'] = turn((0, 0, 1), 14)
        frames, places = rig.bent(open_)
        low = (bare_from(body) - WRIST) / body.hand_size

        def field(q):
            return np.maximum(whole(rig, body, q, frames, places), low - q[:, 0])

        fine = surface(field, (low - .006, -.112, -.062), (.196, .098, .055), cell, 2)
        mesh = cut(thinned(fine, triangles), lambda q: low + .002 - q[:, 0])
        self.drawn, self.drawn_frames, self.drawn_places = mesh.points.copy(), frames, places   # where colours are looked up
        self.faces = mesh.faces
        self.open_normals = normals(lambda q: whole(rig, body, q, frames, places), mesh.points, 6e-4)
        self.share, self.owner = self._weights(mesh.points, frames, places)
        self._sculpt(frames, places)

    def _weights(self, q, frames, places):
        """How much of each point every joint carries; and the finger it belongs to."""
        rig, share = self.rig, np.zeros((len(q), 16))
        far, chains = [], []
        for name in FINGERS:
            ends = [places[f'{name}{i}'] for i in (1, 2, 3)]
            ends.append(ends[2] + frames[name + '3'] @ rig.frame[name + '3'].T @ (rig.tip[name] - rig.place[name + '3']))
            far.append(np.min([cone(q, a, b, 0, 0) for a, b in zip(ends, ends[1:])], 0))
            chains.append(ends)
        far = np.stack(far, 1)
        near = np.exp(-((far - far.min(1, keepdims=True)) / .0011))  # a stretched finger must feel nothing of its closed neighbours
        near /= near.sum(1, keepdims=True)
        rest = np.ones(len(q))
        for i, (name, ends) in enumerate(zip(FINGERS, chains)):
            thumb, r = name == 'Thumb', rig.radius[name]
            parts = []
            for j in range(3):
                u = (q - ends[j]) @ frames[f'{name}{j + 1}']
                back = u @ NAIL if thumb else u[:, 2]
                # The skin over a knuckle slides: on the back the bend begins later, on the inside earlier.
                wide = .0085 if j == 0 else .0058
                parts.append(step(-wide, wide, u[:, 1] + (.10 * back if j else .15 * back)))
            if thumb:
                parts[0] = step(-.012, .016, (q - ends[0]) @ frames['Thumb1'][:, 1]) * step(.032, .017, far[:, i])
            else:
                parts[0] = parts[0] * step(2.1, 1.45, far[:, i] / r)
            mine = near[:, i] * parts[0]
            for j, part in enumerate((1 - parts[1], parts[1] * (1 - parts[2]), parts[1] * parts[2])):
                share[:, 1 + 3 * i + j] = mine * part
            rest -= mine
        share[:, 0] = rest
        return share, np.where(share[:, 1:].sum(1) > .02, far.argmin(1), -1)

    def carried(self, turns, from_=None):
        """Matrices that take every point from a bent hand (or from rest) to another."""
        rig = self.rig
        frames, places = rig.bent(turns)
        before, at = from_ or (rig.frame, rig.place)
        turns_ = np.stack([frames[n] @ before[n].T for n in rig.names])
        moves = np.stack([places[n] - frames[n] @ before[n].T @ at[n] for n in rig.names])
        return np.einsum('nj,jab->nab', self.share, turns_), self.share @ moves

    def bend(self, turns, stretched=None):
        """As the game shows it. `stretched`: finger -> how much of its open shape it wears."""
        m, t = self.carried(turns)
        points = self.points + sum((self.shapes[name] * share for name, share in (stretched or {}).items()), np.zeros(3))
        return np.einsum('nab,nb->na', m, points) + t, unit(np.einsum('nab,nb->na', m, self.normals))

    def _sculpt(self, frames, places):
        """Closed for the mesh itself, open for the shapes that stretch single fingers."""
        rig = self.rig
        self.share = _as_bytes(self.share)
        self.pose = partly(self.fist, SCULPTED)
        self.flat = rig.closed(((5, 8, 6),) * 4, partly(rig.thumb(THUMB_FIST), .08))
        closed, facing, hidden = self._sculpted(self.pose, frames, places)
        stretched, flat_facing, shade = self._sculpted(self.flat, frames, places)
        seen = step(.50, .80, hidden)  # of a fist; the rest shows only on a stretched finger, and would look burnt and torn there
        self.occlusion = np.maximum(hidden, (.90 - .34 * seen) * shade)
        m, t = self.carried(self.pose)
        back = np.linalg.inv(m)
        self.points = np.einsum('nab,nb->na', back, closed - t)
        self.normals = np.einsum('nab,nb->na', back, facing)
        m, t = self.carried(self.flat)
        flat_normals = np.einsum('nab,nb->na', np.linalg.inv(m), flat_facing)
        self.normals = unit(flat_normals + (self.normals - flat_normals) * seen[:, None])
        moved = np.einsum('nab,nb->na', np.linalg.inv(m), stretched - t) - self.points
        fingers = np.stack([self.share[:, 1 + 3 * i:4 + 3 * i].sum(1) for i in range(5)], 1)
        total = fingers.sum(1, keepdims=True)
        mine = fingers / np.maximum(total, 1e-6) * step(.01, .05, total)
        self.shapes = {name: moved * mine[:, i:i + 1] for i, name in enumerate(FINGERS)}

    def _sculpted(self, turns, frames, places):
        """The points on the surface of a hand in this pose, their normals, and how open they lie."""
        rig, body = self.rig, self.body
        m, t = self.carried(turns, (frames, places))
        q = np.einsum('nab,nb->na', m, self.drawn) + t
        bent = rig.bent(turns)
        fields = {i: (lambda p, i=i: whole(rig, body, p, *bent, only=() if i < 0 else (FINGERS[i],))) for i in range(-1, 5)}
        edges = np.array([edge for face in self.faces for edge in zip(face, face[1:] + face[:1])])
        edges = np.concatenate((edges, edges[:, ::-1]))
        count = np.maximum(np.bincount(edges[:, 0], minlength=len(q)), 1)[:, None]
        fixed = self.drawn[:, 0] < .004                              # the forearm is finished
        stiff = step(.80, .98, self.share[:, 3::3].sum(1))              # fingertips: their nails would be torn
        loose = (np.minimum(1, 2.5 * self.share[:, 1:].sum(1)) * (1 - stiff))[:, None]  # only what bends has to be spread anew
        for round_ in range(5):
            around = np.zeros_like(q)
            np.add.at(around, edges[:, 0], q[edges[:, 1]])
            free = q + (around / count - q) * (.35 if round_ < 4 else 0) * loose
            for i, field in fields.items():
                mine = (self.owner == i) & ~fixed
                if not mine.any():
                    continue
                at = free[mine]
                close = np.abs(field(at)) < .0075
                at[close] = onto(field, at[close], 2, .003)
                q[mine] = at
        facing = np.zeros_like(q)
        for i, field in fields.items():
            mine = self.owner == i
            if mine.any():
                facing[mine] = normals(field, q[mine], 6e-4)
        return q, facing, self._occlusion(q, facing)

    def _occlusion(self, q, facing, reach=.05, rays=40):
        tree = BVHTree.FromPolygons(q.tolist(), self.faces)
        i = np.arange(rays) + .5
        angle, rise = np.pi * (1 + 5 ** .5) * i, np.sqrt(1 - i / rays)
        ways = np.column_stack((np.sqrt(1 - rise ** 2) * np.cos(angle), np.sqrt(1 - rise ** 2) * np.sin(angle), rise))
        out = np.ones(len(q))
        for k, (point, normal) in enumerate(zip(q, facing)):
            across = unit(np.cross(normal, (0, 0, 1) if abs(normal[2]) < .9 else (1, 0, 0)))
            origin, blocked = Vector(point + normal * .0016), 0
            for way in ways @ np.stack((across, np.cross(normal, across), normal)):
                distance = tree.ray_cast(origin, Vector(way), reach)[3]
                if distance is not None:
                    blocked += 1 - distance / reach
            out[k] = 1 - blocked / rays
        return out

    # ---- into the file

    def part(self, paint):
        """The left hand at rest, with the shapes that stretch its fingers."""
        body, size = self.body, self.body.hand_size
        at_rest = Mesh(self._in_body(self.points), self.faces)
        drawn = weights(body, self._in_body(self.drawn))
        of_hand = 1 - drawn['lUpperArm'] - drawn['lLowerArm']
        carried = {'l' + name: self.share[:, i] * of_hand for i, name in enumerate(self.rig.names)}
        return Part('hand', at_rest, 'hands', paint, normals=self.normals @ ARM_AXES, occlusion=self.occlusion ** WARMER,
                    shapes={'l' + name: moved * size @ ARM_AXES for name, moved in self.shapes.items()},
                    carried=carried | {name: drawn[name] for name in ('lUpperArm', 'lLowerArm')})

    def unfolded(self, paint):
        """The hand as it was made, fingers apart: for its picture, in which the forearm gets less room."""
        slim = Mesh(self.drawn * np.where(self.drawn[:, :1] < -.02, (1, .62, .62), 1), self.faces)
        return Part('hand', slim, 'hands', paint=lambda q, facing: paint(self, q, facing), normals=self.open_normals, places=self.drawn)

    def _in_body(self, q):
        return (q * self.body.hand_size + (WRIST, 0, 0)) @ ARM_AXES + self.body.shoulder


def _as_bytes(share):
    """The four strongest, in the steps in which the file keeps them: what is bent back must be bent with the same shares."""
    order = np.argsort(-share, 1)[:, :4]
    kept = np.take_along_axis(share, order, 1)
    kept = np.round(kept / kept.sum(1, keepdims=True) * 255)
    kept[:, 0] += 255 - kept.sum(1)
    out = np.zeros_like(share)
    np.put_along_axis(out, order, kept / 255, 1)
    return out
