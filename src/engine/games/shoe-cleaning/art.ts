import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, channels, colourShare, evenly, fill, line, newPaint } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, paintStill, SMOOTH, type Still, stillOf } from '@/kit/canvas/still';
import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawGlow, drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { TOOLS } from '../../shared/wiping/tools';
import { DETAIL, MUD, paintCrusts, SIDE } from './crust';
import { BOX, BRUSH, LID, SHOE, SNAIL, TABLE, TOOTHBRUSH } from './looks';
import { dress, dyed, dyeOf } from './pairs';
import { SHOE_SHADER } from './shader';
import { COLS, crustsOf, type Kept, knocks, MIDDLE, placeOf, pours, SLOPE, type Spot, TIPS, type Tool, type World } from './sim';

const MODES = {
  light: { wall: ['#F0A9B8', '#E892A5', '#D97E94'], ink: '#5E1B30', pane: 0.36, share: [1, 1, 1], lit: 1 },
  dark: { wall: ['#5A2A3C', '#43202F', '#2C1420'], ink: '#14050C', pane: 0.07, share: [0.54, 0.54, 0.64], lit: 0.22 },
} as const;

export type ShoeArt = {
  room: Still;
  /** The pairs that are done. */
  shelf: Still;
  table: Still;
  white: Still;
  tools: Record<Tool, Still>;
  snail: Still;
  box: Still;
  front: Still;
  lid: Still;
  shoe: SkShader;
  bubbles: SkShader;
  skin: SkPaint;
  pictures: SkPaint;
  over: SkPaint;
  shade: SkPaint;
  crust: { image: SkImage; rects: SkHostRect[] };
  /** For each piece: where it is drawn, from which sprite, and how much of it is seen. */
  at: SkRSXform[];
  shades: SkColor[];
  mud: readonly number[];
  /** The loose lace: its shade, itself, its light, and its end. */
  cord: readonly SkPaint[];
  foam: Sprites;
  lit: number;
};

function paintRoom({ width, height, x, y, scale }: Spot, dark: boolean) {
  const { wall, pane } = MODES[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      const place = { x: 0.08 * width, y: y - 370 * scale, scale: 0.9 * scale };
      drawWall(canvas, { width, height }, { wall, pane: '#FFFFFF', shine: 0.55 * pane }, place);
      drawGlow(canvas, [x - 110 * scale, y - 60 * scale], 400 * scale, '#FFFFFF', 0.6 * pane);
    },
    0.6,
  );
}

const texture = (image: SkImage, tile: TileMode) => image.makeShaderOptions(tile, tile, FilterMode.Linear, MipmapMode.None);

/** A heap of foam, white, grey and brown; a grain of what the shoe was in, and confetti. */
function paintFoam(mud: string, dark: boolean) {
  const brown = mix([255, 255, 255], channels(mud), 0.42);
  const lights: Colour[] = [
    [255, 255, 255],
    [226, 220, 220],
    brown,
    mix([255, 255, 255], channels(mud), 0.9),
    [255, 205, 70],
    [90, 190, 226],
    [238, 96, 150],
  ];
  const foam = newSprites(7, square(64), 60, (canvas, kind) => {
    const light = lights[kind];
    const ball = around([-7, -13], 47, [
      [0, mix(light, [255, 255, 255], 0.6)],
      [0.5, light],
      [0.8, mix(light, [214, 180, 196], 0.3)],
      [1, mix(light, [170, 120, 140], 0.5)],
    ]);
    canvas.drawCircle(0, 0, 30, ball);
  });
  if (dark) foam.dots.paint.setColorFilter(colourShare(0.58, 0.58, 0.68));
  return foam;
}

/** The cloth is the one that polishes windows. */
function clothOf(tools: SkImage): Still {
  const { detail } = TOOLS;
  const { x, width, height, atX, atY } = TOOLS.cloth;
  return {
    image: tools,
    whole: Skia.XYWHRect(x * detail, 0, width * detail, height * detail),
    place: Skia.XYWHRect(-0.8 * atX, -0.8 * atY, 0.8 * width, 0.8 * height),
  };
}

const PICTURES = {
  white: 'shoe-white',
  table: 'shoe-table',
  brush: 'shoe-brush',
  toothbrush: 'shoe-toothbrush',
  snail: 'shoe-snail',
  box: 'shoe-box',
  boxFront: 'shoe-box-front',
  lid: 'shoe-lid',
  bubbles: 'foam-bubbles',
  tools: 'window-tools',
} as const;

/** The dye of a pair, in the light of the room. */
function shownIn(pair: number, dark: boolean) {
  const [red, green, blue] = MODES.dark.share;
  return dark ? Skia.ColorFilter.MakeCompose(colourShare(red, green, blue), dyeOf(pair)) : dyeOf(pair);
}

/** Boxes of the pairs that are done, on a shelf above the window's light: five in a row, two rows at most. */
function paintShelf({ x, y, scale, top }: Spot, pairs: number, front: Still, lid: Still, dark: boolean): Still {
  const many = Math.min(10, pairs);
  const size = Math.max(0.01, Math.min(0.165 * scale, (y - 190 * scale - top) / 440));
  const from = top + Math.min(40, 0.2 * (y - 190 * scale - top));
  const step = 400 * size;
  const rows = Math.ceil(many / 5);
  const high = 190 * size;
  return paintStill([0, from, many ? 2 * x : 1, many ? 12 + 2 * high + 16 : 1], (canvas) => {
    for (let n = 0; n < many; n++) {
      const row = Math.floor(n / 5);
      canvas.save();
      canvas.translate(x + ((n % 5) - 2) * step + 6 * Math.sin(3 * n), from + 6 + (rows - row) * high - 76 * size);
      canvas.scale(size, size);
      const paint = newPaint();
      paint.setColorFilter(shownIn(pairs - many + n, dark));
      drawStill(canvas, front, paint);
      drawStamp(canvas, lid, 0, -86, 1, paint);
      canvas.restore();
    }
    if (!many) return;
    const board = from + 6 + rows * high;
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - 2.6 * step, board + 3, 5.2 * step, 7), 3, 3), fill('#5E1B30', 0.3, 4));
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(x - 2.6 * step, board, 5.2 * step, 6), 3, 3),
      across([0, board], [0, board + 6], evenly(dark ? ['#8A5A6B', '#5E3546'] : ['#FBE3E6', '#D590A0'])),
    );
  });
}

export async function paintShoe(spot: Spot, { dark }: Looks, { pair }: Kept): Promise<ShoeArt> {
  const names = Object.keys(PICTURES) as (keyof typeof PICTURES)[];
  const loaded = await Promise.all(names.map((name) => loadImage(artPictures[PICTURES[name]])));
  const images = Object.fromEntries(names.map((name, n) => [name, loaded[n]])) as Record<keyof typeof PICTURES, SkImage>;
  const place = placeOf(pair);
  const crusts = crustsOf(pair);
  const { share, lit, ink } = MODES[dark ? 'dark' : 'light'];
  const pictures = newPaint();
  if (dark) pictures.setColorFilter(colourShare(share[0], share[1], share[2]));
  const over = newPaint();
  if (dark) over.setColorFilter(colourShare(share[0], share[1], share[2]));
  const framed = (image: SkImage, { x, y, width, height }: typeof BOX) => stillOf(image, [-x, -y, width, height]);
  const shelf = paintShelf(spot, pair, framed(images.boxFront, BOX), framed(images.lid, LID), dark);
  // this pair in its own colours, and its box
  for (const name of ['white', 'box', 'boxFront', 'lid'] as const) {
    const plain = images[name];
    images[name] = name === 'white' ? dress(plain, pair) : dyed(plain, pair);
    plain.dispose();
  }
  const cord = [line('#5E1B30', 8, 0.2, 3), line('#2F9C88', 7), line('#9BE0CF', 2.4, 0.9), line('#1D5F54', 5.5)];
  for (const paint of cord.slice(1)) paint.setColorFilter(shownIn(pair, dark));
  return {
    room: paintRoom(spot, dark),
    shelf,
    table: framed(images.table, TABLE),
    white: framed(images.white, SHOE),
    tools: {
      brush: framed(images.brush, BRUSH),
      toothbrush: framed(images.toothbrush, TOOTHBRUSH),
      cloth: clothOf(images.tools),
    },
    snail: framed(images.snail, SNAIL),
    box: framed(images.box, BOX),
    front: framed(images.boxFront, BOX),
    lid: framed(images.lid, LID),
    shoe: texture(images.white, TileMode.Clamp),
    bubbles: texture(images.bubbles, TileMode.Repeat),
    skin: newPaint(),
    pictures,
    over,
    shade: softLight(ink),
    crust: paintCrusts(crusts, place, images.white),
    at: Array.from({ length: 240 }, () => Skia.RSXform(1, 0, 0, 0)),
    shades: Array.from({ length: 240 }, () => Float32Array.of(1, 1, 1, 1)),
    mud: channels(MUD[place][1]).map((channel) => channel / 255),
    cord,
    foam: paintFoam(MUD[place][1], dark),
    lit,
  };
}

/** Plates and things that stick, or those that have come off. */
function drawPieces(canvas: SkCanvas, { pieces }: World, { crust, at, shades, over }: ShoeArt, stuck: boolean) {
  'worklet';
  const rects: SkHostRect[] = [];
  const places: SkRSXform[] = [];
  const seen: SkColor[] = [];
  for (const { x, y, turn, hold, kind, state, lain } of pieces) {
    if ((state === 'sticks') !== stuck || places.length >= at.length) continue;
    const n = places.length;
    // about to come off, it is a little smaller, and the crack round it wider
    const size = (stuck ? 0.94 + 0.06 * smoothstep(0.05, 0.45, hold) : 0.9 - 0.16 * smoothstep(0, 0.2, lain)) / DETAIL;
    const way = (turn * Math.PI) / 180;
    const cos = size * Math.cos(way);
    const sin = size * Math.sin(way);
    const half = (SIDE * DETAIL) / 2;
    at[n].set(cos, sin, x - (cos - sin) * half, y - (sin + cos) * half);
    shades[n][3] = 1 - smoothstep(3.6, 5, lain);
    places.push(at[n]);
    seen.push(shades[n]);
    rects.push(crust.rects[kind]);
  }
  if (places.length) canvas.drawAtlas(crust.image, rects, places, over, BlendMode.Modulate, seen, SMOOTH);
}

function drawCoat(canvas: SkCanvas, { coat, white }: World, { skin, shoe, bubbles, mud, lit }: ShoeArt) {
  'worklet';
  const grown = showCells(coat.cells, coat.cols, coat.rows);
  if (!grown) return;
  const shine = white > 0.6 ? 420 * (white - 0.6) : -99;
  const shader = SHOE_SHADER.makeShaderWithChildren(
    [SHOE.detail, COLS / SHOE.width, mud[0], mud[1], mud[2], lit, shine],
    [shoe, grown, bubbles],
  );
  skin.setShader(shader);
  canvas.save();
  canvas.translate(-SHOE.x, -SHOE.y);
  canvas.drawRect({ x: 0, y: 0, width: SHOE.width, height: SHOE.height }, skin);
  canvas.restore();
  skin.setShader(null);
  shader.dispose();
  grown.dispose();
}

function drawShade(canvas: SkCanvas, { shade }: ShoeArt, x: number, y: number, wide: number, strength: number) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(7, 0, 0);
  canvas.scale(1, 0.27);
  drawLight(canvas, 16, 20, 1.25 * wide, 0.5 * strength, shade);
  drawLight(canvas, 0, 0, wide, strength, shade);
  canvas.restore();
}

const LUMPS = 17;

/** Foam gathers round the foot of the tool. */
function drawRoll(canvas: SkCanvas, { roll, hand, time }: World, { foam }: ShoeArt) {
  'worklet';
  const { x, y, much, dirt } = roll;
  if (much < 0.04) return;
  const wide = hand?.tool === 'toothbrush' ? 19 : 40;
  const kind = dirt > 0.42 ? 2 : dirt > 0.12 ? 1 : 0;
  for (let n = 0; n < LUMPS; n++) {
    const back = n < 8;
    const t = back ? (n + 0.5) / 4 - 1 : (n - 7.5) / 4.5 - 1;
    const size = much * (back ? 11 : 9) * (1.25 - 0.6 * t * t) * (0.72 + 0.56 * hash01(n)) * (1 + 0.05 * Math.sin(5 * time + 3 * n));
    putSprite(foam, kind, x + wide * t + 4 * hash01(n + 30), y + (back ? 19 : 29) - 5 * t * t - 0.1 * wide * t, size / 30);
  }
  drawSprites(canvas, foam);
}

/** The pair goes into its paper, and the lid comes down. */
function drawPacking(canvas: SkCanvas, { packed, place }: World, art: ShoeArt) {
  'worklet';
  const { box, front, lid, white, pictures } = art;
  const come = smoothstep(0, 0.7, packed);
  const down = smoothstep(0.75, 1.7, packed);
  const cover = smoothstep(1.8, 2.6, packed);
  const shut = clamp((packed - 2.6) / 0.7, 0, 1) ** 2;
  const thump = packed > 3.3 ? Math.exp(-9 * (packed - 3.3)) * Math.sin(34 * (packed - 3.3)) : 0;
  const ground = 44 + 420 * (1 - come) ** 2;
  // what stands out of the box is pressed in by the lid
  const lidded = -86 - 330 * (1 - shut);
  canvas.save();
  canvas.clipRect({ x: -260, y: packed > 2.6 ? ground + lidded - 32 : -900, width: 520, height: 1800 }, 1, false);
  canvas.save();
  canvas.translate(0, ground);
  canvas.scale(1 + 0.012 * thump, 1 - 0.03 * thump);
  drawStill(canvas, box, pictures);
  canvas.restore();
  const lift = lerp(0, 128, come) * (1 - down);
  drawStamp(canvas, white, lerp(-26, -20, come), lerp(-44, ground - 68 - 1.1 * lift, come), lerp(0.94, 0.78, come), pictures);
  drawStamp(canvas, white, 4 * come, lerp(0, ground - 34 - lift, come), lerp(1, 0.8, come), pictures);
  canvas.restore();
  canvas.save();
  canvas.translate(0, ground);
  canvas.scale(1 + 0.012 * thump, 1 - 0.03 * thump);
  if (cover > 0) {
    // paper is laid over them, fold by fold
    canvas.save();
    canvas.clipRect({ x: -260, y: packed > 2.6 ? lidded - 32 : -900, width: 520, height: 1800 }, 1, false);
    for (let fold = 6; fold > 0; fold--) {
      const lies = smoothstep(0.1 * fold, 0.1 * fold + 0.4, cover);
      if (lies === 0) continue;
      canvas.save();
      canvas.translate(fold % 2 ? 3 : -3, -52 - 12.5 * fold * lies);
      canvas.scale((fold % 2 ? -0.97 : 0.97) * (1 - 0.006 * fold), 0.4 + 0.75 * lies);
      canvas.translate(0, 52);
      canvas.clipRect({ x: -190, y: -150, width: 380, height: 97 }, 1, false);
      drawStill(canvas, front, pictures);
      canvas.restore();
    }
    canvas.restore();
  }
  drawStill(canvas, front, pictures);
  if (packed > 2.2) drawStamp(canvas, lid, 0, lidded, 1, pictures, 5 * (1 - shut));
  // somebody comes along to see
  if (packed > 3.8 && place === 'forest') {
    const way = Math.min(1, (packed - 3.8) / 4);
    const stretch = way < 1 ? 1 + 0.07 * Math.sin(7 * packed) : 1;
    canvas.translate(-186 + 76 * way, -116);
    canvas.scale(0.92 * stretch, 0.92 / stretch);
    drawStill(canvas, art.snail, pictures);
  }
  canvas.restore();
}

/** The loose end of the bow hangs down over the shoe, and waits to be pulled. */
function drawLace(canvas: SkCanvas, { lace, time }: World, [under, cord, light, tip]: readonly SkPaint[], still: boolean) {
  'worklet';
  const { x, y, held, pulled } = lace;
  const slack = held === undefined ? 1 : 1 - pulled;
  const sway = held === undefined && !still ? 3 * Math.sin(2.6 * time) : 0;
  const [endX, endY] = [x + sway, y];
  const way = Skia.PathBuilder.Make()
    .moveTo(-20, -116)
    .cubicTo(-52 * slack + lerp(x, -20, 0.7) * (1 - slack), -84, endX + 34 * slack, endY - 44 * slack, endX, endY)
    .detach();
  canvas.save();
  canvas.translate(3, 5);
  canvas.drawPath(way, under);
  canvas.restore();
  canvas.drawPath(way, cord);
  canvas.drawPath(way, light);
  canvas.drawLine(endX, endY, endX - 4 * slack, endY + 11, tip);
  way.dispose();
}

export function drawShoe(canvas: SkCanvas, world: World, _area: unknown, art: ShoeArt) {
  'worklet';
  const { x, y, scale } = world.spot;
  const { room, table, white, tools, pictures, over } = art;
  const { hand, snail, packed, knock } = world;
  over.setAlphaf(1);
  drawStill(canvas, room, art.skin);
  drawStill(canvas, art.shelf, art.skin);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  drawStamp(canvas, table, 0, 34, 1, pictures);
  if (packed >= 0) {
    drawPacking(canvas, world, art);
    canvas.restore();
    return;
  }
  if (world.shoe > 0) {
    drawShade(canvas, art, -26, -12, 170, 0.6);
    drawStamp(canvas, white, -26 - 7 * knock.jolt, -44 - 2 * knock.jolt, 0.94, pictures, -2 * knock.jolt);
  }
  const { tipped, grains } = world;
  drawShade(canvas, art, 2 + knock.x, 36, 186, 0.95);
  canvas.save();
  canvas.translate(knock.x, SLOPE * knock.x);
  canvas.translate(MIDDLE.x, MIDDLE.y);
  canvas.rotate(-TIPS * tipped, 0, 0);
  canvas.translate(-MIDDLE.x, -MIDDLE.y);
  drawCoat(canvas, world, art);
  canvas.restore();
  for (const { x: gx, y: gy, size, kind } of grains) putSprite(art.foam, kind, gx, gy, size / 30);
  if (grains.length) drawSprites(canvas, art.foam);
  canvas.save();
  canvas.translate(knock.x, SLOPE * knock.x);
  drawPieces(canvas, world, art, true);
  canvas.restore();
  drawRoll(canvas, world, art);
  if (snail.gone < 9)
    drawStamp(canvas, art.snail, snail.x, snail.y, snail.held ? 1.12 : 1, pictures, snail.held ? 6 * Math.sin(9 * world.time) : -8);
  if (world.shoe === 2) drawLace(canvas, world, art.cord, world.spot.still);
  drawPieces(canvas, world, art, false);
  if (hand && !hand.snail && !pours(world) && !knocks(world)) {
    drawLight(canvas, hand.x + 8, hand.y + 12, 54, 0.34, art.shade);
    const turn = hand.tool === 'cloth' ? 8 * Math.sin(0.06 * (hand.x + hand.y)) : clamp(0.1 * (hand.toX - hand.x), -9, 9);
    drawStamp(canvas, tools[hand.tool], hand.x, hand.y - 6, 0.94, pictures, turn);
  } else if (!hand) drawStamp(canvas, tools.brush, 108, 120, 1, pictures);
  canvas.restore();
}

export function freeShoe({ room, shelf, table, white, tools, snail, box, front, lid, shoe, bubbles, crust }: ShoeArt) {
  'worklet';
  for (const { image } of [room, shelf, table, white, tools.brush, tools.toothbrush, tools.cloth, snail, box, front, lid, crust])
    image.dispose();
  shoe.dispose();
  bubbles.dispose();
}
