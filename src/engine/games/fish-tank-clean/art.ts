import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  type SkShader,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, onto, shape } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { joined } from '@/kit/canvas/corners';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawSprites, putSprite, type Sprites } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { shimmerAfter } from '../../shared/rest/shimmer';
import { drawGlow, drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { KINDS, newBits, paintCat, paintClaw, paintCrab, paintEyes, paintFrog, paintPipe, paintShrimp } from './company';
import { LEAP_SECONDS, lives, PERCHES, thereOf } from './guests';
import { BED, BOWL, FISH, JAR, MOUTH, type Place, RIM, SAND, SNAIL, SPONGE, SURFACE, TABLE, VIEWS } from './looks';
import { GLASS, WATER } from './shader';
import { leanOf, waitingPipe } from './sim';
import { COLS, type Fish, type FishKind, JOINTS, LOSES_FROM, lyingAt, THINGS, type World } from './world';

const MODES = {
  light: { wall: ['#B4E3DF', '#9AD2CE', '#82BDBB'], ink: '#0E4A4E', pane: 0.42, share: [1, 1, 1], lit: 1 },
  dark: { wall: ['#1B474A', '#123437', '#0A2225'], ink: '#02100F', pane: 0.07, share: [0.5, 0.58, 0.64], lit: 0.3 },
} as const;

type Spot = { x: number; y: number };
/** A net of strips whose corners move: where they are, and where in the picture. */
type Net = { at: Spot[]; from: Spot[]; corners: number[]; lights?: SkColor[] };

export type TankArt = {
  room: Still;
  table: Still;
  bed: Still;
  rim: Still;
  sponge: Still;
  shine: Still;
  snail: Still;
  /** The eyes of somebody shy, open and shut. */
  eyes: Still;
  lids: Still;
  pipe: Still;
  tufts: SkShader;
  water: SkPaint;
  glass: SkPaint;
  pictures: SkPaint;
  over: SkPaint;
  shade: SkPaint;
  glow: SkPaint;
  fish: Record<FishKind, SkPaint>;
  shrimp: Still;
  crab: Still;
  claw: Still;
  frog: Still;
  cat: Still;
  fishNet: Net;
  green: SkPaint;
  sheet: SkPaint;
  leaves: Net;
  skins: Net;
  bits: Sprites;
  lit: number;
};

function paintRoom({ width, height, x, y, scale }: Place, dark: boolean) {
  const { wall, pane } = MODES[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      const place = { x: 0.08 * width, y: y - 300 * scale, scale: 0.9 * scale };
      drawWall(canvas, { width, height }, { wall, pane: '#FFFFFF', shine: 0.5 * pane }, place);
      drawGlow(canvas, [x - 110 * scale, y - 40 * scale], 400 * scale, '#FFFFFF', 0.5 * pane);
    },
    0.6,
  );
}

/** What the glass mirrors: the window, bent by it, and a bright edge on the far side. */
function paintShine() {
  return paintStill([-BOWL - 4, -BOWL - 4, 2 * BOWL + 8, 2 * BOWL + 8], (canvas) => {
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(-BOWL - 4, -113, 2 * BOWL + 8, 2 * BOWL), 1, true);
    const ball = around([0, 0], BOWL, [
      [0, '#FFFFFF', 0],
      [0.86, '#FFFFFF', 0],
      [0.95, '#FFFFFF', 0.16],
      [0.985, '#FFFFFF', 0.44],
      [1, '#E2FFFF', 0.1],
    ]);
    canvas.drawCircle(0, 0, BOWL, ball);
    canvas.drawPath(shape('M-132 -66 C-120 -86 -106 -96 -92 -104 L-70 -78 C-84 -70 -96 -60 -106 -44Z'), fill('#FFFFFF', 0.62, 0.7));
    canvas.drawPath(shape('M-136 -58 L-110 -37 C-118 -20 -122 -4 -122 10 L-150 4 C-150 -18 -146 -38 -136 -58Z'), fill('#FFFFFF', 0.4, 0.7));
    canvas.drawPath(shape('M96 122 C118 104 134 82 143 56'), line('#FFFFFF', 7, 0.34, 2.5));
    canvas.drawPath(shape('M112 -112 C130 -98 142 -82 150 -62'), line('#FFFFFF', 5, 0.42, 1.6));
    canvas.restore();
  });
}

const GREENS = 64;

/** A leaf: light to the left, shade to the right. */
const paintLeaf = () =>
  paintImage(GREENS, GREENS, (canvas) => {
    canvas.drawPaint(across([0, 0], [GREENS, 0], evenly(['#7ED08A', '#37A063', '#1F7A4C', '#125438'])));
  });

const SHEET = 128;

/** A skin of algae, spread out: fine hairs, thin and ragged at its edges. */
function paintSheet(algae: SkImage) {
  return paintImage(SHEET, SHEET, (canvas) => {
    const green = newPaint();
    // the height of the tufts becomes their colour, and where they are low, nothing is left
    green.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0.36, 0, 0.3, 0, 0, 0.3, 0, 0.5, 0, 0, 0.16, 0, 0.1, 0, 0, 1.5, 0, 0.42]));
    canvas.drawImageRectOptions(
      algae,
      Skia.XYWHRect(0, 0, 200, 200),
      Skia.XYWHRect(0, 0, SHEET, SHEET),
      FilterMode.Linear,
      MipmapMode.Linear,
      green,
    );
    let way = 'M64 5';
    for (let n = 1; n < 40; n++) {
      const turn = (Math.PI * n) / 20;
      const far = 0.86 + 0.2 * hash01(n);
      const square = 1 / Math.max(Math.abs(Math.sin(turn)), Math.abs(Math.cos(turn))) ** 0.6;
      way += ` L${64 + 54 * far * square * Math.sin(turn)} ${64 - 54 * far * square * Math.cos(turn)}`;
    }
    canvas.saveLayer(onto(newPaint(), BlendMode.DstIn));
    canvas.drawPath(shape(`${way}Z`), fill('#000000', 1, 3));
    canvas.restore();
  });
}

const LEAVES = 11;
/** Where each leaf grows, how high, and how far back. */
const leafAt = (n: number) => {
  'worklet';
  const left = n < 7;
  return {
    x: left ? -104 + 11 * n : 58 + 13 * (n - 7),
    y: SAND.y - 14 + 10 * hash01(n + 3),
    high: (left ? 118 : 66) * (0.62 + 0.5 * hash01(n + 20)),
    own: hash01(n + 50),
  };
};

/** Strips with so many joints, of so many corners across. */
function newNet(strips: number, joints: number, wide: number, from: (strip: number, joint: number, column: number) => Spot): Net {
  const at: Spot[] = [];
  const places: Spot[] = [];
  const corners: number[] = [];
  for (let strip = 0; strip < strips; strip++) {
    for (let joint = 0; joint < joints; joint++) {
      for (let column = 0; column < wide; column++) {
        const here = at.length;
        at.push({ x: 0, y: 0 });
        places.push(from(strip, joint, column));
        if (joint > 0 && column > 0) corners.push(here, here - 1, here - wide, here - 1, here - wide, here - wide - 1);
      }
    }
  }
  return { at, from: places, corners };
}

const MOST = 12;
const COLUMNS = 10;
const texture = (image: SkImage, tile: TileMode) => image.makeShaderOptions(tile, tile, FilterMode.Linear, MipmapMode.None);

/** A young fish is nearly white, and one is black. */
const COATS: Readonly<Record<FishKind, readonly number[]>> = {
  gold: [1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0],
  young: [0.5, 0.3, 0, 0, 0.36, 0.12, 0.7, 0, 0, 0.38, 0.1, 0.5, 0.3, 0, 0.42],
  black: [0.3, 0.16, 0, 0, 0, 0.2, 0.26, 0, 0, 0.01, 0.24, 0.3, 0.2, 0, 0.03],
};

export async function paintTank(place: Place, { dark }: Looks): Promise<TankArt> {
  const { share, lit, ink } = MODES[dark ? 'dark' : 'light'];
  const [algae, bed, swimmer, rim, sponge, table, snail] = await Promise.all(
    (['bowl-algae', 'bowl-bed', 'bowl-fish', 'bowl-rim', 'bowl-sponge', 'bowl-table', 'shoe-snail'] as const).map((name) =>
      loadImage(artPictures[name]),
    ),
  );
  const filtered = (more = 0) => {
    const paint = newPaint();
    if (dark) paint.setColorFilter(colourShare(share[0] + more, share[1] + more, share[2] + more));
    return paint;
  };
  const framed = (image: SkImage, { x, y, width, height }: Omit<typeof BED, 'detail'>) => stillOf(image, [-x, -y, width, height]);
  const views = texture(swimmer, TileMode.Clamp);
  const fishOf = (kind: FishKind) => {
    const paint = newPaint();
    const light = dark ? share.map((one) => one + 0.14) : [1, 1, 1];
    paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...COATS[kind].map((one, at) => one * light[Math.floor(at / 5)]), 0, 0, 0, 1, 0]));
    paint.setShader(views);
    return paint;
  };
  const green = filtered(0.05);
  green.setShader(texture(paintLeaf(), TileMode.Clamp));
  const sheet = filtered(0.05);
  sheet.setShader(texture(paintSheet(algae), TileMode.Clamp));
  return {
    room: paintRoom(place, dark),
    table: framed(table, TABLE),
    bed: framed(bed, BED),
    rim: framed(rim, RIM),
    sponge: framed(sponge, SPONGE),
    shine: paintShine(),
    snail: framed(snail, SNAIL),
    eyes: paintEyes(true),
    lids: paintEyes(false),
    pipe: paintPipe(),
    tufts: texture(algae, TileMode.Repeat),
    water: newPaint(),
    glass: newPaint(),
    pictures: filtered(),
    over: newPaint(),
    shade: softLight(ink),
    glow: softLight(dark ? '#5FA6A4' : '#F2FFFF'),
    fish: { gold: fishOf('gold'), young: fishOf('young'), black: fishOf('black') },
    shrimp: paintShrimp(),
    crab: paintCrab(),
    claw: paintClaw(),
    frog: paintFrog(),
    cat: paintCat(),
    fishNet: newNet(1, COLUMNS, 2, () => ({ x: 0, y: 0 })),
    green,
    sheet,
    leaves: newNet(LEAVES, JOINTS, 2, (strip, joint, column) => ({
      x: (0.06 + 0.66 * column + 0.22 * hash01(strip)) * GREENS,
      y: (0.1 + (0.8 * joint) / JOINTS) * GREENS,
    })),
    skins: {
      ...newNet(MOST, JOINTS, 3, (_, joint, column) => ({ x: (SHEET / 2) * column, y: (SHEET * joint) / (JOINTS - 1) })),
      lights: Array.from({ length: 3 * MOST * JOINTS }, () => Float32Array.of(1, 1, 1, 1)),
    },
    bits: newBits(),
    lit,
  };
}

function drawNet(canvas: SkCanvas, { at, from, corners, lights }: Net, paint: SkPaint) {
  'worklet';
  const net = Skia.MakeVertices(VertexMode.Triangles, at, from, lights && joined(lights), corners);
  canvas.drawVertices(net, lights ? BlendMode.Modulate : BlendMode.Dst, paint);
  net.dispose();
}

/** Leaves sway with the water, and bow to a fish that passes. */
function drawLeaves(canvas: SkCanvas, { time, life }: World, { leaves, green }: TankArt) {
  'worklet';
  const { at } = leaves;
  for (let leaf = 0; leaf < LEAVES; leaf++) {
    const { x, y, high, own } = leafAt(leaf);
    let push = 0;
    for (const one of life.fish) push += 0.16 * one.vx * Math.exp(-((one.x - x) ** 2) / 2600);
    for (let joint = 0; joint < JOINTS; joint++) {
      const t = joint / (JOINTS - 1);
      const sway = t * t * (push + 13 * Math.sin(0.9 * time + 5 * own - 1.5 * t) + 26 * (own - 0.5)) + 3 * t * Math.sin(9 * t + 8 * own);
      const wide = (4.6 + 2.2 * own) * Math.min(1, 2.6 * (1 - t) + 0.06) * (0.72 + 0.5 * t);
      const here = 2 * (leaf * JOINTS + joint);
      at[here].x = x + sway - wide;
      at[here + 1].x = x + sway + wide;
      at[here].y = y - high * t;
      at[here + 1].y = y - high * t + 1.5;
    }
  }
  drawNet(canvas, leaves, green);
}

/** Soft skins with wavy edges: where they turn to the light they are bright. */
function drawSkins(canvas: SkCanvas, { skins: all, time }: World, { skins, sheet }: TankArt) {
  'worklet';
  const { at, lights = [] } = skins;
  if (all.length === 0) return;
  for (let n = 0; n < MOST; n++) {
    const skin = all[n];
    for (let joint = 0; joint < JOINTS; joint++) {
      const here = 3 * (n * JOINTS + joint);
      if (!skin) {
        for (let column = 0; column < 3; column++) at[here + column].x = at[here + column].y = 0;
        continue;
      }
      const { x, y, own, left, long } = skin;
      const before = Math.max(0, joint - 1);
      const after = Math.min(JOINTS - 1, joint + 1);
      const dx = x[after] - x[before];
      const dy = y[after] - y[before];
      const far = Math.hypot(dx, dy) + 0.01;
      // crumpled as long as it is short; it rolls a little about its length
      const roll = 0.8 + 0.2 * Math.sin(1.3 * time + 7 * own + 0.5 * joint);
      const wide = 1.15 * skin.wide * roll * Math.sqrt(left) * smoothstep(2, 36, long);
      const wave = 1 + 0.16 * Math.sin(0.9 * joint + 20 * own + 1.4 * time);
      const back = 1 + 0.16 * Math.sin(1.1 * joint + 9 * own - 1.2 * time);
      const nx = (-dy / far) * wide;
      const ny = (dx / far) * wide;
      at[here].x = x[joint] - nx * wave;
      at[here].y = y[joint] - ny * wave;
      at[here + 1].x = x[joint] + 0.2 * nx * (roll - 0.8);
      at[here + 1].y = y[joint] + 0.2 * ny * (roll - 0.8);
      at[here + 2].x = x[joint] + nx * back;
      at[here + 2].y = y[joint] + ny * back;
      const light = 0.8 - (0.26 * dy + 0.1 * dx) / far + 0.2 * Math.sin(1.15 * joint + 12 * own + 1.6 * time);
      for (let column = 0; column < 3; column++) {
        const shade = clamp(light + (column - 1) * 0.2 * Math.cos(1.3 * time + 7 * own), 0.3, 1);
        const colour = lights[here + column];
        colour[0] = shade;
        colour[1] = shade;
        colour[2] = shade;
        colour[3] = Math.min(1, 4 * left);
      }
    }
  }
  drawNet(canvas, skins, sheet);
}

/** The nearest of its views, stretched to how far it has turned; its tail beats. */
function drawFish(canvas: SkCanvas, { kind, size, x, y, vx, vy, turn, beat, dip }: Fish, { fishNet, fish }: TankArt) {
  'worklet';
  const view = clamp(Math.round((turn / Math.PI) * (VIEWS - 1)), 0, VIEWS - 1);
  const drawn = (Math.PI * view) / (VIEWS - 1);
  const length = (angle: number) => Math.abs(Math.cos(angle)) + 0.42 * Math.sin(angle);
  const stretch = length(turn) / length(drawn);
  const c = Math.cos(drawn);
  const s = Math.sin(drawn);
  const { detail, width, height, columns } = FISH;
  const [wide, high] = [Math.round(width * detail), Math.round(height * detail)];
  const left = (view % columns) * wide;
  const top = Math.floor(view / columns) * high;
  const { at, from } = fishNet;
  for (let n = 0; n < COLUMNS; n++) {
    const u = n / (COLUMNS - 1);
    const along = u * width - FISH.x;
    const a = clamp(0.42 - (along * Math.sign(c || 1)) / (120 * Math.abs(c) + 40), 0, 1);
    const wave = Math.sin(beat - 2.4 * a);
    const swing = a * a * (10 * s * wave + Math.sign(c) * 9 * c * c * wave * wave);
    for (let row = 0; row < 2; row++) {
      const here = 2 * n + row;
      at[here].x = stretch * (along + swing);
      at[here].y = row * height - FISH.y + 1.6 * a * wave;
      from[here].x = left + 0.5 + u * (wide - 1);
      from[here].y = top + 0.5 + row * (high - 1);
    }
  }
  canvas.save();
  canvas.translate(x, y + 1.6 * Math.sin(0.5 * beat));
  canvas.rotate((clamp((vy / (Math.abs(vx) + 40)) * 26, -24, 24) + 52 * dip) * Math.sign(c || 1), 0, 0);
  canvas.scale(size, size);
  drawNet(canvas, fishNet, fish[kind]);
  canvas.restore();
}

function drawGlass(canvas: SkCanvas, { coat, murk, time, days }: World, { glass, tufts, lit }: TankArt) {
  'worklet';
  const grown = showCells(coat.cells, COLS, COLS);
  if (!grown) return;
  const shader = GLASS.makeShaderWithChildren([COLS / (2 * BOWL), COLS / 2, murk, lit, time, days], [grown, tufts]);
  glass.setShader(shader);
  canvas.drawRect({ x: -BOWL, y: -BOWL, width: 2 * BOWL, height: 2 * BOWL }, glass);
  glass.setShader(null);
  shader.dispose();
  grown.dispose();
}

/** They swim as one, and turn as one. */
function drawSchool({ life, time, still }: World, there: number, bits: Sprites) {
  'worklet';
  const { x, y, turn } = life.school;
  for (let n = 0; n < 6; n++) {
    const late = Math.min(1, Math.max(0, turn * 1.5 - 0.1 * n));
    const sway = still ? 0 : 4 * Math.sin(1.9 * time + 2.1 * n);
    const at = x + 22 * ((n % 3) - 1) + 9 * Math.floor(n / 3) + sway;
    putSprite(
      bits,
      late > 0.5 ? KINDS.left : KINDS.right,
      at,
      y + 16 * Math.floor(n / 3) + 7 * Math.sin(3 * n) + 0.5 * sway - 260 * (1 - there),
      0.86,
    );
  }
}

/** What has come to light in the sand stays there. */
function drawFinds({ cleaned, find, clear, hand }: World, bits: Sprites) {
  'worklet';
  const before = Math.min(clear > 0 ? cleaned - LOSES_FROM : cleaned - LOSES_FROM, 12);
  for (let n = 0; n < before; n++) {
    const { x, y } = lyingAt(n);
    putSprite(bits, KINDS.thing + (n % THINGS), x, y, 0.72);
  }
  if (!find || clear > 0) return;
  const high = Math.sin(Math.PI * find.up);
  const aside = hand?.tool === 'pipe' ? (hand.x - find.x) * high : 0;
  putSprite(bits, KINDS.thing + (find.thing % THINGS), find.x + aside + 5 * high * Math.sin(40 * find.up), find.y - 120 * high, 0.72);
}

/** Who sits or walks there, before the glass gets its green. */
function drawSmallGuests(canvas: SkCanvas, world: World, art: TankArt) {
  'worklet';
  const { life, time, still, clear } = world;
  const { pictures, bits } = art;
  if (lives(world, 'shrimp')) {
    const { perch, from, leap } = life.shrimp;
    const [a, b] = [PERCHES[from], PERCHES[perch]];
    const t = smoothstep(0, 1, leap);
    const up = still ? 0 : 46 * Math.sin(Math.PI * t);
    const drop = 250 * (1 - thereOf(world, 'shrimp'));
    const sway = leap === 1 ? 2 * Math.sin(1.3 * time) : 0;
    // backwards, always
    drawStamp(
      canvas,
      art.shrimp,
      a.x + (b.x - a.x) * t + sway,
      a.y + (b.y - a.y) * t - up - drop,
      0.9,
      pictures,
      30 * Math.sin(Math.PI * t) * (LEAP_SECONDS + 0.5),
    );
  }
  if (lives(world, 'crab')) {
    const { x, walks } = life.crab;
    const y = SAND.y + 12 - 240 * (1 - thereOf(world, 'crab')) + (still ? 0 : 1.5 * Math.abs(Math.sin(walks)));
    const waves = clear > 0 && clear < 9 && !still ? 24 * Math.sin(7 * time) : 5 * Math.sin(0.8 * time);
    drawStamp(canvas, art.claw, x + 15, y - 4, 0.9, pictures, waves);
    canvas.save();
    canvas.translate(x - 15, y - 4);
    canvas.scale(-1, 1);
    drawStamp(canvas, art.claw, 0, 0, 0.9, pictures, -0.6 * waves);
    canvas.restore();
    drawStamp(canvas, art.crab, x, y, 0.9, pictures);
  }
  if (lives(world, 'school')) drawSchool(world, thereOf(world, 'school'), bits);
}

function drawSnail(canvas: SkCanvas, world: World, { snail, pictures }: TankArt) {
  'worklet';
  if (!lives(world, 'snail')) return;
  const { x, y, way, hides } = world.life.snail;
  const there = thereOf(world, 'snail');
  canvas.save();
  canvas.translate(x, y - 190 * (1 - there));
  canvas.rotate((180 * way) / Math.PI, 0, 0);
  const long = 0.62 * (1 + 0.06 * Math.sin(2.6 * world.time)) * (1 - 0.25 * hides);
  canvas.scale(long, Math.cos(way) < 0 ? -0.62 : 0.62);
  drawStill(canvas, snail, pictures);
  if (lives(world, 'tiny')) drawStamp(canvas, snail, -4, -30 - 300 * (1 - thereOf(world, 'tiny')), 0.42, pictures);
  canvas.restore();
}

export function drawTank(canvas: SkCanvas, world: World, _: unknown, art: TankArt) {
  'worklet';
  const { room, table, bed, rim, sponge, shine, pipe, water, pictures, over, shade, glow, bits, lit } = art;
  const { place, hand, grains, bubbles, murk, time, life, spots, still } = world;
  drawStill(canvas, room, over);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  if (lives(world, 'cat')) drawStamp(canvas, art.cat, 20, -46 + 190 * (1 - thereOf(world, 'cat')), 1, pictures, 3 * Math.sin(0.4 * time));
  drawStamp(canvas, table, 0, 152, 1, pictures);
  // its shadow, and the light that the water gathers within it
  canvas.save();
  canvas.translate(0, 146);
  canvas.scale(1, 0.28);
  drawLight(canvas, 58, 26, 215, 0.55, shade);
  drawLight(canvas, 74, 62, 84 + 4 * Math.sin(0.7 * time), 0.6 * (1 - murk), glow);
  drawLight(canvas, 4, 0, 118, 0.9, shade);
  canvas.restore();

  const light = WATER.makeShader([time, murk, lit]);
  water.setShader(light);
  canvas.drawRect({ x: -BOWL, y: SURFACE.y - SURFACE.ry - 2, width: 2 * BOWL, height: BOWL + 46 - SURFACE.y }, water);
  water.setShader(null);
  light.dispose();
  if (lives(world, 'cat')) {
    pictures.setAlphaf(0.5 * thereOf(world, 'cat'));
    drawStamp(canvas, art.cat, 16, -8, 1.1, pictures, 3 * Math.sin(0.4 * time));
    pictures.setAlphaf(1);
  }
  drawStill(canvas, bed, pictures);
  if (lives(world, 'shy') && life.peep > 0.2) {
    const out = smoothstep(0.2, 1, life.peep) * thereOf(world, 'shy');
    const blink = Math.sin(1.7 * time) > 0.985 || Math.sin(0.9 * time + 2) > 0.992;
    if (out > 0) drawStamp(canvas, blink ? art.lids : art.eyes, JAR.x + 9 - 12 * out, JAR.y, 0.55 + 0.35 * out, pictures);
  }
  drawLeaves(canvas, world, art);
  drawSmallGuests(canvas, world, art);
  drawFinds(world, bits);
  for (const fish of life.fish) {
    canvas.save();
    canvas.translate(fish.x + 14, SAND.y + 6);
    canvas.scale(1, 0.28);
    drawLight(canvas, 0, 0, 60 * fish.size, 0.4, shade);
    canvas.restore();
    drawFish(canvas, fish, art);
  }
  for (const { x, y, size } of bubbles) putSprite(bits, KINDS.air, x, y, size / 14);
  if (hand?.tool === 'pipe') {
    // it leaves a hollow that runs full again
    canvas.save();
    canvas.translate(hand.x, hand.y + 8);
    canvas.scale(1, 0.34);
    drawLight(canvas, 0, 0, 40, 0.6, shade);
    canvas.restore();
  }
  for (const { x, y, size, dirty } of grains) putSprite(bits, dirty ? KINDS.dirt : KINDS.sand, x, y, size / 11);
  drawSprites(canvas, bits);
  drawGlass(canvas, world, art);
  for (const { x, y, size, holds, rubbed, sinks, lies } of spots) {
    if (lies > 4) continue;
    const loose = holds ? (4 - holds) * 0.5 * Math.sin(0.5 * rubbed) : 0;
    const flat = sinks ? 0.55 + 0.4 * Math.abs(Math.cos(4 * sinks)) : 1;
    putSprite(bits, KINDS.spot, x + loose, y, ((size * flat) / 11) * smoothstep(4, 3, lies) * world.days);
  }
  drawSprites(canvas, bits);
  drawSnail(canvas, world, art);
  drawSkins(canvas, world, art);
  drawStill(canvas, shine, pictures);
  if (world.left) drawLight(canvas, world.left.x, world.left.y, 54, 0.75 * shimmerAfter(world.idle, still), glow);
  const waiting = waitingPipe(world);
  const held = hand?.tool === 'pipe' ? hand : waiting;
  if (held) {
    // it leans on the rim
    pictures.setAlphaf(waiting ? waiting.come : 1);
    drawStamp(canvas, pipe, held.x, held.y, 1, pictures, (-180 * leanOf(held.x, held.y)) / Math.PI);
    pictures.setAlphaf(1);
  }
  drawStill(canvas, rim, pictures);
  if (lives(world, 'frog')) {
    const breath = still ? 1 : 1 + 0.02 * Math.sin(3 * time);
    drawStamp(canvas, art.frog, 74 + 200 * (1 - thereOf(world, 'frog')), MOUTH.y + 22, 0.9 * breath, pictures);
  }
  if (hand?.tool === 'sponge') {
    drawLight(canvas, hand.x + 9, hand.y + 9, 58, 0.4, shade);
    drawStamp(canvas, sponge, hand.x, hand.y, 0.92, pictures, clamp(0.012 * hand.vx, -14, 14));
  } else drawStamp(canvas, sponge, 132 + 130 * smoothstep(2.4, 3.6, world.clear), 186, 1, pictures); // it makes room for what is said
  canvas.restore();
  // nights and mornings
  if (world.days < 1 && !still)
    drawLight(canvas, place.x, place.y, 900 * place.scale, 0.5 * Math.sin(3 * Math.PI * world.days) ** 2, shade);
}

export function freeTank(art: TankArt) {
  'worklet';
  const { room, table, bed, rim, sponge, shine, snail, eyes, lids, pipe, shrimp, crab, claw, frog, cat, bits } = art;
  for (const { image } of [room, table, bed, rim, sponge, shine, snail, eyes, lids, pipe, shrimp, crab, claw, frog, cat]) image.dispose();
  bits.dots.image.dispose();
  art.tufts.dispose();
}
