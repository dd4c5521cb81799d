import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkVertices,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { Looks } from '../../shared/stage/useToy';
import { type Mesh, newMesh, putShard, take } from './mesh';
import { kindOf, outlineOf, paneOf, WIDE } from './panes';
import { MODES, type Place, paintAir, paintFly, paintGlass, paintHammer, paintMark, paintMolten, paintRoom, softShade } from './room';
import { crossing } from './shapes';
import { airAt, newShard, PLATE, placed, type Shard, type World } from './world';

/** Points a second. */
const CRACK_PACE = 3600;
/** On smaller pieces nobody sees the light on each edge. */
const FINE = 900;
/** More colours than ten stand in no glass. */
const INKS = 10;

/** Pieces of one colour. */
type Pieces = { shape: SkVertices; ink: number }[];

export type GlassArt = {
  room: Still;
  glass: Still;
  molten: Still;
  hammer: Still;
  mark: Still;
  air: Still;
  fly: Still;
  wings: Still;
  shade: Still;
  mesh: Mesh;
  /** One for each colour. */
  skins: SkPaint[];
  hot: SkPaint;
  lava: SkPaint;
  plain: SkPaint;
  over: SkPaint;
  glow: SkPaint;
  flash: SkPaint;
  ring: SkPaint;
  /** What the glass lets fall on the plate. */
  through: SkPaint;
  grain: SkPaint;
  lit: number;
  /** What was drawn last, kept until it changes. */
  drawn: { stands: number; lies: number; round: number; standing: Pieces; before: Pieces; lying: Pieces; back: Pieces };
};

export function paintSmash(place: Place, { dark, area }: Looks): GlassArt {
  const glass = paintGlass();
  const molten = paintMolten();
  const look = ({ image }: Still) => image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const skinned = (still: Still) => {
    const paint = newPaint();
    paint.setShader(look(still));
    return paint;
  };
  const hot = skinned(glass);
  hot.setColorFilter(Skia.ColorFilter.MakeMatrix([0.1, 0, 0, 0, 0.98, 0.75, 0, 0, 0, 0.3, 0.75, 0, 0, 0, 0.04, 0, 0, 0, 1.3, 0]));
  const over = newPaint();
  if (dark) over.setColorFilter(colourShare(0.72, 0.72, 0.8));
  return {
    room: paintRoom(area, place, dark),
    glass,
    molten,
    hammer: paintHammer(),
    mark: paintMark(),
    air: paintAir(),
    ...paintFly(),
    shade: softShade(dark),
    mesh: newMesh(),
    skins: Array.from({ length: INKS }, () => skinned(glass)),
    hot,
    lava: skinned(molten),
    plain: newPaint(),
    over,
    glow: softLight('#FF9A3C', undefined, BlendMode.Screen),
    flash: softLight('#FFFFFF'),
    ring: line('#FFFFFF', 2),
    through: softLight('#FFFFFF'),
    grain: fill('#FFFFFF'),
    lit: MODES[dark ? 'dark' : 'light'].lit,
    drawn: { stands: -1, lies: -1, round: -1, standing: [], before: [], lying: [], back: [] },
  };
}

function drop(pieces: Pieces) {
  'worklet';
  for (const { shape } of pieces) shape.dispose();
}

export function freeSmash({ room, glass, molten, hammer, mark, air, fly, wings, shade, drawn }: GlassArt) {
  'worklet';
  for (const { image } of [room, glass, molten, hammer, mark, air, fly, wings, shade]) image.dispose();
  for (const pieces of [drawn.standing, drawn.before, drawn.lying, drawn.back]) drop(pieces);
}

function piecesOf(mesh: Mesh, shards: readonly Shard[], inks: number, thick: number, fine: boolean) {
  'worklet';
  const pieces: Pieces = [];
  for (let ink = 0; ink < inks; ink++) {
    for (const shard of shards) if (shard.ink === ink) putShard(mesh, shard, thick, fine && shard.area > FINE);
    const shape = take(mesh);
    if (shape) pieces.push({ shape, ink });
  }
  return pieces;
}

/** From the deep colour of its edges to white. */
function tinge(skin: SkPaint, [red, green, blue]: Colour, lit: number, silver: boolean) {
  'worklet';
  const deep = (channel: number) => (silver ? 0.4 + 0.16 * (channel / 255) ** 1.9 : 0.9 * (channel / 255) ** 1.9);
  const row = (channel: number) => lit * (1 - deep(channel));
  const [r, g, b] = [deep(red), deep(green), deep(blue)];
  // nothing is seen through a mirror
  const cover = silver ? 2 : lit < 1 ? 1.26 : 1.1;
  const matrix = [row(red), 0, 0, 0, lit * r, 0, row(green), 0, 0, lit * g, 0, 0, row(blue), 0, lit * b, 0, 0, 0, cover, 0];
  skin.setColorFilter(Skia.ColorFilter.MakeMatrix(matrix));
}

function refresh(world: World, { mesh, drawn, skins, through, lit }: GlassArt) {
  'worklet';
  const { thick, behind, kind } = paneOf(world.round);
  const inks = world.inks.length;
  if (drawn.round !== world.round) {
    drawn.round = world.round;
    for (let i = 0; i < inks; i++) tinge(skins[i], world.inks[i], lit, kind === 'cut');
    const [red, green, blue] = world.inks[0];
    through.setColorFilter(colourShare(lit * Math.min(1, red / 205), lit * Math.min(1, green / 205), lit * Math.min(1, blue / 205)));
    drop(drawn.back);
    drawn.back = behind ? piecesOf(mesh, [newShard(outlineOf(world.round, world.high), 1, 1, false)], 2, thick, true) : [];
  }
  if (drawn.stands !== world.stands) {
    drop(drawn.before);
    drawn.before = drawn.standing;
    drawn.standing = piecesOf(mesh, world.standing, inks, thick, true);
    drawn.stands = world.stands;
  }
  if (drawn.lies !== world.lies) {
    drop(drawn.lying);
    drawn.lying = piecesOf(mesh, world.lying.slice(0, world.settled), inks, thick, true);
    drawn.lies = world.lies;
  }
}

function drawPieces(canvas: SkCanvas, pieces: Pieces, skins: readonly SkPaint[]) {
  'worklet';
  for (const { shape, ink } of pieces) canvas.drawVertices(shape, BlendMode.Dst, skins[ink]);
}

function drawHot(canvas: SkCanvas, pieces: Pieces, warm: number, { hot }: GlassArt) {
  'worklet';
  hot.setAlphaf(warm);
  for (const { shape } of pieces) canvas.drawVertices(shape, BlendMode.Dst, hot);
}

function drawShade(canvas: SkCanvas, { shade, plain }: GlassArt, x: number, y: number, wide: number, high: number, strength: number) {
  'worklet';
  if (strength <= 0.01) return;
  plain.setAlphaf(Math.min(1, strength));
  canvas.drawImageRectOptions(
    shade.image,
    shade.whole,
    { x: x - wide, y: y - high, width: 2 * wide, height: 2 * high },
    FilterMode.Linear,
    MipmapMode.None,
    plain,
  );
  plain.setAlphaf(1);
}

/** How far the cracks have come; nothing once they are through. */
const reachOf = ({ blow, still }: World, { drawn }: GlassArt) => {
  'worklet';
  const reached = blow.since * CRACK_PACE;
  return still || !drawn.before.length || reached > 520 ? undefined : reached;
};

/** Cracks run out from the blow: inside a growing circle the glass is broken, outside it is still whole. */
function drawStanding(canvas: SkCanvas, world: World, art: GlassArt) {
  'worklet';
  const { blow } = world;
  const { drawn, skins } = art;
  const reached = reachOf(world, art);
  if (reached === undefined) return drawPieces(canvas, drawn.standing, skins);
  const circle = Skia.Path.Circle(blow.x, blow.y, reached + 8);
  canvas.save();
  canvas.clipPath(circle, ClipOp.Intersect, true);
  drawPieces(canvas, drawn.standing, skins);
  canvas.restore();
  canvas.save();
  canvas.clipPath(circle, ClipOp.Difference, true);
  drawPieces(canvas, drawn.before, skins);
  canvas.restore();
  circle.dispose();
}

/** It swings too fast for the eye: one sees where it turns round, on both sides. */
function drawSinging(canvas: SkCanvas, { tone, high, blow, idle }: World, { drawn, skins, flash }: GlassArt) {
  'worklet';
  const wide = 0.05 * Math.min(1, tone) * (0.85 + 0.15 * Math.sin(23 * (blow.since + idle)));
  for (const side of [-1, 1]) {
    skins[0].setAlphaf(side < 0 ? 1 : 0.5);
    canvas.save();
    canvas.scale(1 + side * wide, 1 - 0.4 * side * wide);
    drawPieces(canvas, drawn.standing, skins);
    canvas.restore();
  }
  skins[0].setAlphaf(1);
  drawLight(canvas, 0, -0.6 * high, 190, 0.5 * tone * tone, flash);
}

const SPOKES = 40;

/** The heap has run together: it gathers, and rises into the outline of the next glass. */
function drawMolten(canvas: SkCanvas, high: number, round: number, heat: number, opacity: number, art: GlassArt) {
  'worklet';
  if (opacity <= 0) return;
  const gather = smoothstep(1.35, 1.8, heat);
  const rise = smoothstep(1.7, 2.6, heat);
  const shaped = smoothstep(2.0, 2.8, heat);
  const spread = smoothstep(0.85, 1.25, heat);
  const outline = outlineOf(round, high);
  const tall = lerp(lerp(20, 92, gather), high, rise);
  const wide = lerp(lerp(lerp(60, 150, spread), 62, gather), 145, smoothstep(2.0, 2.7, heat));
  const foot = lerp(PLATE.y + 14, 0, rise);
  const points = [{ x: 0, y: foot - tall / 2 }];
  const looks = [{ x: 128, y: 128 }];
  const triangles: number[] = [];
  for (let i = 0; i < SPOKES; i++) {
    const turn = (i / SPOKES) * 2 * Math.PI;
    const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
    const wave = 1 + (1 - shaped) * 0.05 * Math.sin(3 * turn + 9 * heat) + (1 - gather) * 0.07 * Math.sin(5 * turn + 2);
    const met = crossing(outline, 0, -high / 2, WIDE * cos, high * sin);
    const far = met ? 2 * met.to : 1;
    const out = lerp(wave, far, shaped);
    points.push({ x: wide * cos * out, y: foot - tall / 2 + (tall / 2) * sin * out });
    looks.push({ x: 128 + 124 * cos, y: 128 + 124 * sin });
    triangles.push(0, i + 1, ((i + 1) % SPOKES) + 1);
  }
  const shape = Skia.MakeVertices(VertexMode.Triangles, points, looks, undefined, triangles);
  art.lava.setAlphaf(spread * opacity);
  canvas.drawVertices(shape, BlendMode.Dst, art.lava);
  shape.dispose();
}

/** The hand on the handle, seen from where the hammer strikes. */
const GRIP = { x: 101, y: 136 };

function drawHammer(canvas: SkCanvas, { hammer, still }: World, art: GlassArt) {
  'worklet';
  const { x, y, held, back, phase, since, side } = hammer;
  const hand = smoothstep(0, 1, held);
  const tremble = phase === 'raised' && since > 0.9 && !still ? 1.2 * Math.sin(60 * since) : 0;
  const turn = lerp(-97, -24 + 46 * back + tremble, hand);
  const scale = lerp(0.62, 0.92 + 0.16 * back, hand);
  // it turns around the grip; its face meets the glass where the finger was
  const homeX = -74 - x * side;
  const homeY = PLATE.y + 96 - y;
  const headTurn = (turn * Math.PI) / 180;
  const px = lerp(homeX, GRIP.x + 180 * scale * Math.sin(headTurn), hand);
  const py = lerp(homeY, GRIP.y - 180 * scale * Math.cos(headTurn), hand);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(side, 1);
  canvas.save();
  canvas.translate(px + lerp(3, 20 + 20 * back, hand) * side, py + lerp(7, 20 + 16 * back, hand));
  canvas.rotate(turn, 0, 0);
  drawShade(canvas, art, 0, 0, 62 * scale, 40 * scale, 0.5 - 0.2 * hand);
  drawShade(canvas, art, 0, 110 * scale, 20 * scale, 130 * scale, 0.6 - 0.25 * hand);
  canvas.restore();
  canvas.translate(px, py);
  canvas.rotate(turn, 0, 0);
  canvas.scale(scale, scale);
  drawStill(canvas, art.hammer, art.over);
  canvas.restore();
}

/** A mirror shows the hammer that comes near, from behind the glass. */
function drawMirrored(canvas: SkCanvas, world: World, art: GlassArt) {
  'worklet';
  const { hammer, standing } = world;
  if (hammer.held <= 0.02) return;
  art.plain.setAlphaf(0.5 * Math.min(1, 2 * hammer.held));
  for (const shard of standing) {
    const corners = placed(shard);
    const outline = Skia.Path.Polygon(
      Array.from({ length: corners.length / 2 }, (_, i) => ({ x: corners[2 * i], y: corners[2 * i + 1] })),
      true,
    );
    canvas.save();
    canvas.clipPath(outline, ClipOp.Intersect, true);
    canvas.saveLayer(art.plain);
    canvas.translate(-hammer.side * (10 + 26 * hammer.back), -6 - 14 * hammer.back);
    drawHammer(canvas, world, art);
    canvas.restore();
    canvas.restore();
    outline.dispose();
  }
  art.plain.setAlphaf(1);
}

function drawFly(canvas: SkCanvas, { fly }: World, art: GlassArt) {
  'worklet';
  const { x, y, way, turn } = fly;
  const sits = way >= 1;
  drawShade(canvas, art, x + (sits ? 2 : 9), y + (sits ? 3 : 16), 8, 6, sits ? 0.5 : 0.2);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  canvas.scale(1.5, 1.5);
  drawStill(canvas, art.fly, art.over);
  // in the air one sees only a haze of them
  if (!sits) canvas.scale(1.7, 0.8);
  drawStill(canvas, art.wings, art.over);
  canvas.restore();
}

function drawAir(canvas: SkCanvas, { breath, high, standing }: World, { air, plain }: GlassArt) {
  'worklet';
  if (breath >= 2 || (breath < 0 && !standing.length)) return;
  const { x, y, r } = airAt(high);
  const free = Math.max(0, breath);
  plain.setAlphaf(breath < 0 ? 0.75 : 1 - free / 2);
  drawStamp(canvas, air, x + 10 * free * Math.sin(5 * free), y - 130 * free, r * (1 + 0.7 * free), plain);
  plain.setAlphaf(1);
}

/** The second of two panes: behind the first, or on its way forward. */
function drawBack(canvas: SkCanvas, world: World, art: GlassArt) {
  'worklet';
  const { forward, second } = world;
  if (!art.drawn.back.length || (second && forward >= 1)) return false;
  const far = 1 - smoothstep(0, 1, forward);
  canvas.save();
  canvas.translate(13 * far, -15 * far);
  canvas.scale(1 - 0.05 * far, 1 - 0.05 * far);
  drawPieces(canvas, art.drawn.back, art.skins);
  canvas.restore();
  return second;
}

export function drawSmash(canvas: SkCanvas, world: World, _area: PlayArea, art: GlassArt) {
  'worklet';
  refresh(world, art);
  const { place, standing, flying, heat, blow, dust, warmth, high, still, tone } = world;
  const { drawn, skins, glow, flash, grain, mesh } = art;
  const { thick } = paneOf(world.round);
  const kind = kindOf(world);
  drawStill(canvas, art.room, art.plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  // a hard blow is felt by the whole room
  const shake = blow.since < 0.25 && !still ? (1 - 4 * blow.since) * (1 + 4 * blow.force) : 0;
  canvas.translate(shake * Math.sin(90 * blow.since), 0.6 * shake * Math.cos(70 * blow.since));

  const left = standing.reduce((sum, { area }) => sum + area, 0) / world.whole;
  drawShade(canvas, art, 26, 6, 170, 15, 0.75 * Math.min(1, 1.5 * left));
  canvas.save();
  canvas.translate(46, PLATE.y + 4);
  canvas.scale(1, 0.24);
  canvas.skew(-0.6, 0);
  drawLight(canvas, 0, 0, 165, 0.62 * left, art.through);
  canvas.restore();

  const arrives = drawBack(canvas, world, art);
  if (world.fly.at === 'inside') drawFly(canvas, world, art);
  if (!arrives && tone > 0.02 && !still) drawSinging(canvas, world, art);
  else if (!arrives) drawStanding(canvas, world, art);
  if (kind === 'cut') {
    drawMirrored(canvas, world, art);
    // the diamond's way, until it parts
    art.ring.setAlphaf(0.8);
    for (const { fromX, fromY, x, y, far } of world.fingers) if (far > 14 && standing.length) canvas.drawLine(fromX, fromY, x, y, art.ring);
  }
  for (const { x, y, turn, size } of world.marks) drawStamp(canvas, art.mark, x, y, size, art.plain, turn);
  if (kind === 'breath') drawAir(canvas, world, art);
  if (warmth > 0) {
    drawLight(canvas, 0, -high / 2, 360, 0.75 * warmth, glow);
    drawHot(canvas, drawn.standing, warmth, art);
    drawMolten(canvas, high, world.round, 3, smoothstep(0.55, 1, warmth), art);
  }

  if (drawn.lying.length) {
    const gone = smoothstep(1.25, 0.95, heat);
    drawShade(canvas, art, 8, PLATE.y + 6, 165, 40, 0.5 * gone);
    if (gone > 0 && gone < 1) for (const skin of skins) skin.setAlphaf(gone);
    if (gone > 0) drawPieces(canvas, drawn.lying, skins);
    if (gone > 0 && gone < 1) for (const skin of skins) skin.setAlphaf(1);
    const waits = standing.length + flying.length === 0 ? 0.3 * shimmerAfter(world.idle, still) : 0;
    const warm = Math.max(waits, smoothstep(0.05, 0.9, heat));
    if (warm > 0) {
      const rises = smoothstep(1.7, 2.6, heat);
      drawLight(canvas, 0, lerp(PLATE.y - 20, -high / 2, rises), 240 + 60 * warm + 60 * rises, 0.75 * warm, glow);
      drawHot(canvas, drawn.lying, warm * gone, art);
    }
  }
  if (heat > 0.85) drawMolten(canvas, high, world.round + 1, heat, 1, art);

  const reached = reachOf(world, art);
  const loose: Shard[] = [];
  for (let i = world.settled; i < world.lying.length; i++) loose.push(world.lying[i]);
  for (const shard of flying) {
    const { x, y, wait, near, area } = shard;
    if (wait > 0 && reached !== undefined && (x - blow.x) ** 2 + (y - blow.y) ** 2 > (reached + 8) ** 2) continue;
    loose.push(shard);
    if (wait <= 0 && area > 300)
      drawShade(canvas, art, x + 10, near + 3, 0.5 * Math.sqrt(area) + 6, 7, 0.5 * clamp(1 - (near - y) / 300, 0, 1));
  }
  if (loose.length) {
    const pieces = piecesOf(mesh, loose, world.inks.length, thick, false);
    drawPieces(canvas, pieces, skins);
    drop(pieces);
  }
  if (blow.since < 0.12) drawLight(canvas, blow.x, blow.y, 34 + 46 * blow.force, 0.75 * (1 - blow.since / 0.12), flash);
  if (blow.since < 0.3 && (kind === 'edge' || kind === 'singing') && standing.length) {
    art.ring.setAlphaf(0.7 * (1 - blow.since / 0.3));
    canvas.drawCircle(blow.x, blow.y, 10 + (still ? 20 : 260 * blow.since), art.ring);
  }
  for (const { x, y, age } of dust) {
    grain.setAlphaf(1 - age / 0.7);
    canvas.drawCircle(x, y, 1.5 - age, grain);
  }
  if (world.fly.at === 'here' || (world.fly.at === 'away' && world.fly.way < 1)) drawFly(canvas, world, art);
  drawHammer(canvas, world, art);
  canvas.restore();
}
