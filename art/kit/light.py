"""Baked light: lays every patch out on one light map, has Cycles light it, and measures the light that reaches people."""
import math
import time
from pathlib import Path

import bpy
import numpy as np
from PIL import Image

from .glb import SCALE
from .model import texture_coordinates
from .smoothing import GUTTER, owners, smoothed

BRIGHTEST = 4.0  # light at the top of the 8-bit scale, which is quadratic
WHITE = 8        # the map's first corner is kept fully lit, for what shows itself


# --- the room left on the map -------------------------------------------------------------------------------------------

def lay_out(pieces, texels):
    """Finds the finest scale at which all patches fit the square map, and gives each its place there."""
    for piece in pieces:
        if piece.material.shows_itself or piece.material.emission:
            piece.light = np.full((len(piece.patch.points), 2), WHITE / 2 / texels)
    pieces = [piece for piece in pieces if piece.light is None]
    low, high = 1.0, 400.0  # texels a metre
    while high / low > 1.01:
        middle = math.sqrt(low * high)
        low, high = (middle, high) if _shelves(pieces, texels, middle) else (low, middle)
    places = _shelves(pieces, texels, low)
    for piece, (x, y, turned) in zip(pieces, places):
        sheet = (piece.patch.flat - piece.patch.flat.min(0)) / np.maximum(np.ptp(piece.patch.flat, axis=0), 1e-9) * _extent(piece, low)
        sheet = sheet[:, ::-1] if turned else sheet
        piece.light = (sheet + (x + GUTTER + 0.5, y + GUTTER + 0.5)) / texels
    return low


def _extent(piece, scale):
    """Width and height in texels: even a pool ball needs one whose middle it covers."""
    return np.maximum(np.ptp(piece.patch.flat, axis=0) * scale * piece.detail, 2.2)


def _shelves(pieces, texels, scale):
    """Rows of rectangles, the tallest first; None when they run over the edge."""
    sizes = np.array([_extent(piece, scale) for piece in pieces])
    turned = sizes[:, 1] > sizes[:, 0]
    sizes[turned] = sizes[turned][:, ::-1]
    sizes = np.ceil(sizes).astype(int) + 1 + 2 * GUTTER
    places = [None] * len(pieces)
    x, y, row = WHITE, 0, WHITE
    for i in np.argsort(-sizes[:, 1], kind='stable'):
        width, height = sizes[i]
        if x + width > texels:
            x, y, row = 0, y + row, 0
        row = max(row, height)
        if width > texels or y + height > texels:
            return None
        places[i] = (x, y, turned[i])
        x += width
    return places


# --- the scene that Cycles sees ------------------------------------------------------------------------------------------

class Studio:
    """Blender's scene, made from our meshes and lamps."""

    def __init__(self, textures, sky=(0, 0, 0), bounces=5):
        bpy.ops.wm.read_factory_settings(use_empty=True)
        self.textures, self.bounces = Path(textures), bounces
        self.scene = bpy.context.scene
        self.scene.render.engine = 'CYCLES'
        self.scene.cycles.use_denoising = False
        self.scene.cycles.sample_clamp_indirect = 4
        self.scene.world = bpy.data.worlds.new('night')
        self.scene.world.use_nodes = True
        self.scene.world.node_tree.nodes['Background'].inputs[0].default_value = (*sky, 1)
        self.materials = {}

    def put(self, name, mesh, at=(0, 0, 0)):
        pieces = mesh.pieces
        first = np.cumsum([0] + [len(p.patch.points) for p in pieces])
        points = np.concatenate([p.patch.points for p in pieces])
        faces = [tuple(int(i + start) for i in f) for p, start in zip(pieces, first) for f in p.patch.faces]
        data = bpy.data.meshes.new(name)
        data.from_pydata(points.tolist(), [], faces)
        corners = np.array([i for f in faces for i in f])
        self._uv(data, 'texture', np.concatenate([texture_coordinates(p) for p in pieces])[corners])
        if pieces[0].light is not None:
            self._uv(data, 'light', np.concatenate([p.light for p in pieces])[corners])
        tints = np.concatenate([np.broadcast_to((*p.tint, 1.0), (len(p.patch.points), 4)) for p in pieces])
        data.color_attributes.new('tint', 'FLOAT_COLOR', 'POINT').data.foreach_set('color', tints.ravel())
        slots = {material: i for i, material in enumerate(mesh.by_material())}
        for material in slots:
            data.materials.append(self.material(material))
        data.polygons.foreach_set('material_index', [slots[p.material] for p in pieces for _ in p.patch.faces])
        data.polygons.foreach_set('use_smooth', [True] * len(faces))
        data.use_auto_smooth = True
        data.normals_split_custom_set_from_vertices(np.concatenate([p.patch.normals for p in pieces]).tolist())
        thing = bpy.data.objects.new(name, data)
        thing.location = at
        self.scene.collection.objects.link(thing)
        return thing

    @staticmethod
    def _uv(data, name, rows):
        data.uv_layers.new(name=name).data.foreach_set('uv', rows.astype(np.float32).ravel())

    def material(self, material):
        """Lamps and neon glow in the game by themselves; the light they cast comes from real lamps, which bake without noise."""
        if material not in self.materials:
            out = bpy.data.materials.new(material.name)
            out.use_nodes = True
            nodes, links = out.node_tree.nodes, out.node_tree.links
            surface = nodes['Principled BSDF']
            surface.inputs['Roughness'].default_value = 1
            surface.inputs['Specular'].default_value = 0
            surface.inputs['Alpha'].default_value = material.alpha
            tint = nodes.new('ShaderNodeVertexColor')
            tint.layer_name = 'tint'
            mix = nodes.new('ShaderNodeMixRGB')
            mix.blend_type = 'MULTIPLY'
            mix.inputs[0].default_value = 1
            links.new(tint.outputs[0], mix.inputs[1])
            mix.inputs[2].default_value = (*material.colour, 1)
            if material.texture:
                picture, uv = nodes.new('ShaderNodeTexImage'), nodes.new('ShaderNodeUVMap')
                picture.image = bpy.data.images.load(str(self.textures / material.texture), check_existing=True)
                uv.uv_map = 'texture'
                links.new(uv.outputs[0], picture.inputs[0])
                links.new(picture.outputs[0], mix.inputs[2])
            links.new(mix.outputs[0], surface.inputs['Base Color'])
            if material.emission:  # the lamp inside must shine through
                ray, lets = nodes.new('ShaderNodeLightPath'), nodes.new('ShaderNodeMath')
                lets.operation, lets.inputs[0].default_value = 'SUBTRACT', 1
                links.new(ray.outputs['Is Shadow Ray'], lets.inputs[1])
                links.new(lets.outputs[0], surface.inputs['Alpha'])
            self.materials[material] = out
        return self.materials[material]

    def lamp(self, kind, at, power, colour, aim=None, size=0.1, spread=None):
        """kind is POINT, SPOT or AREA; `aim` is the point it shines at; `size` its radius or (width, height)."""
        data = bpy.data.lights.new('lamp', kind)
        data.energy, data.color = power, colour
        if kind == 'AREA':
            data.shape = 'RECTANGLE'
            data.size, data.size_y = size if isinstance(size, tuple) else (size, size)
            data.spread = math.radians(spread or 170)
        elif kind == 'SUN':
            data.angle = size
        else:
            data.shadow_soft_size = size
            if kind == 'SPOT':
                data.spot_size, data.spot_blend = math.radians(spread or 120), 0.6
        thing = bpy.data.objects.new('lamp', data)
        thing.location = at
        if aim is not None:
            from mathutils import Vector
            thing.rotation_euler = (Vector(aim) - Vector(at)).to_track_quat('-Z', 'Y').to_euler()
        self.scene.collection.objects.link(thing)

    # --- baking ----------------------------------------------------------------------------------------------------------

    def bake(self, thing, uv, width, height, samples, passes=('DIRECT', 'INDIRECT')):
        """Light arriving on a surface, without the surface's own colour; rows run upwards."""
        self.scene.cycles.max_bounces = self.bounces if 'INDIRECT' in passes else 0
        image = bpy.data.images.new('bake', width, height, float_buffer=True, is_data=True)
        targets = []
        for material in thing.data.materials:
            node = material.node_tree.nodes.new('ShaderNodeTexImage')
            node.image = image
            material.node_tree.nodes.active = node
            targets.append((material.node_tree.nodes, node))
        thing.data.uv_layers.active = thing.data.uv_layers[uv]
        bpy.ops.object.select_all(action='DESELECT')
        thing.select_set(True)
        bpy.context.view_layer.objects.active = thing
        self.scene.cycles.samples = samples
        bpy.ops.object.bake(type='DIFFUSE', pass_filter=set(passes), margin=0, use_clear=True)
        pixels = np.empty(width * height * 4, np.float32)
        image.pixels.foreach_get(pixels)
        for nodes, node in targets:
            nodes.remove(node)
        bpy.data.images.remove(image)
        return pixels.reshape(height, width, 4)

    def bake_light_map(self, path, thing, pieces, texels, samples):
        started = time.time()
        straight = self.bake(thing, 'light', texels, texels, samples * 4, ['DIRECT'])
        light = smoothed(straight[..., :3], owners(pieces, texels), straight[..., 3] > 0, steps=(1, 2, 4), contrast=0.25)
        save_light_map(path, light + self.bounced_light(thing, pieces, texels // 2, samples))
        print(f'  light map {texels}² at {samples} samples: {time.time() - started:.0f} s')

    def bounced_light(self, thing, pieces, texels, samples):
        """What the surfaces give each other. It is soft: half the fineness and a wide smoothing do. (Cycles 3.4 returns
        nothing when asked for this part alone.)"""
        everything = self.bake(thing, 'light', texels, texels, samples)
        straight = self.bake(thing, 'light', texels, texels, samples, ['DIRECT'])
        light = smoothed(everything[..., :3] - straight[..., :3], owners(pieces, texels, GUTTER // 2), straight[..., 3] > 0, steps=(1, 2, 4), contrast=np.inf)
        return enlarged(np.maximum(light, 0))

    def bake_probes(self, path, low, high, count, samples):
        """Tiny cubes, invisible to the light itself, measure what arrives from six sides at the points of a grid."""
        started = time.time()
        axes = [np.linspace(a, b, n) for a, b, n in zip(low, high, count)]
        grid = np.stack(np.meshgrid(*axes, indexing='ij'), -1).reshape(-1, 3)
        cell, half = 4, 0.01
        across = 256 // cell
        cubes = np.repeat(grid, 6, 0)
        down = -(-len(cubes) // across)
        points, faces, uv = [], [], []
        for i, (centre, side) in enumerate(zip(cubes, list(range(6)) * len(grid))):
            normal = np.eye(3)[side // 2] * (1 - side % 2 * 2)
            u = np.roll(np.abs(normal), 1)
            v = np.cross(normal, u)
            base, (x, y) = len(points), (i % across, i // across)
            for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
                points.append(centre + (normal + u * a + v * b) * half)
                uv.append(((x + (a + 1) / 2) / across, (y + (b + 1) / 2) / down))
            faces.append((base, base + 1, base + 2, base + 3))
        data = bpy.data.meshes.new('probes')
        data.from_pydata(np.array(points).tolist(), [], faces)
        self._uv(data, 'light', np.array(uv))
        white = bpy.data.materials.new('white')
        white.use_nodes = True
        data.materials.append(white)
        thing = bpy.data.objects.new('probes', data)
        for ray in ('visible_diffuse', 'visible_shadow', 'visible_glossy', 'visible_transmission'):
            setattr(thing, ray, False)
        self.scene.collection.objects.link(thing)
        baked = self.bake(thing, 'light', 256, down * cell, samples)[..., :3]
        bpy.data.objects.remove(thing)
        sides = baked.reshape(down, cell, across, cell, 3).mean((1, 3)).reshape(-1, 3)[:len(cubes)]
        save_probes(path, sides.reshape(*count, 6, 3), low, high)
        print(f'  {len(grid)} probes: {time.time() - started:.0f} s')


def enlarged(light):
    """Twice as wide and high."""
    height, width, _ = light.shape
    layers = [Image.fromarray(light[..., i].astype(np.float32)).resize((width * 2, height * 2), Image.BILINEAR) for i in range(3)]
    return np.stack([np.asarray(layer) for layer in layers], -1)


def save_light_map(path, light):
    light[:WHITE, :WHITE] = BRIGHTEST
    code = np.sqrt(np.clip(light / BRIGHTEST, 0, 1)) * 255
    grain = np.random.default_rng(3).random(code.shape[:2])[..., None]  # dithering hides the steps in dark corners
    Image.fromarray(np.floor(code + grain).clip(0, 255).astype(np.uint8)[::-1]).save(path, optimize=True)


def save_probes(path, values, low, high):
    """From [x][y][z][side] in metres to the game's [side][z][y][x]; see drawing's loader."""
    values = filled(values)
    game = values.transpose(3, 1, 2, 0, 4)[[0, 1, 4, 5, 2, 3]]  # forward is the game's z, up its y
    _, nz, ny, nx, _ = game.shape
    low, high = (np.array(corner)[[0, 2, 1]] * SCALE for corner in (low, high))
    step = (high - low) / np.maximum(np.array((nx, ny, nz)) - 1, 1)
    with open(path, 'wb') as out:
        out.write(np.array((nx, ny, nz), '<i4').tobytes() + np.concatenate((low, step)).astype('<f4').tobytes())
        out.write(game.astype('<f2').tobytes())


def filled(values):
    """Probes that stand inside walls and furniture see nothing: they take the light of their neighbours."""
    values = values.copy()
    dark = values.sum((3, 4)) < 0.01
    for _ in range(8):
        if not dark.any():
            break
        total, weight = np.zeros_like(values), np.zeros(dark.shape)
        for axis in range(3):
            for way in (1, -1):
                other, known = np.roll(values, way, axis), np.roll(~dark, way, axis)
                edge = [slice(None)] * 3
                edge[axis] = 0 if way > 0 else -1
                known[tuple(edge)] = False
                total += other * known[..., None, None]
                weight += known
        fresh = dark & (weight > 0)
        values[fresh] = total[fresh] / weight[fresh][:, None, None]
        dark &= ~fresh
    return values
