import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { drawCat } from '@/kit/canvas/cat';
import { drawLight } from '@/kit/canvas/light';
import { drawStamp, drawStill } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawLayers, drawSheet } from '../../shared/folding/draw';
import { foldOver } from '../../shared/folding/layers';
import type { Knit, LaundryArt } from './art';
import { LOADS, shrunkIn } from './pieces';
import type { Spot } from './places';
import { drawStack, type Folded, heightOf } from './stack';
import { CARRYING, CAT, COMING, GOING, type World } from './world';

/** The cat's own measure on the pile, and how high it is there. */
const CAT_SIZE = 0.98;
const CAT_HIGH = 74;

/** A high pile is seen from a little further off, so that it has room for the cat. */
function pileScale({ places, stack }: World, { folded }: LaundryArt) {
  'worklet';
  return Math.min(places.back, places.pile.high / (heightOf(stack, folded) + CAT_HIGH + 22));
}

/** Where the sock pairs and the ball lie, beside the pile: the first pair is 0. */
function besidePile({ places: { pile, back } }: World, n: number): Spot {
  'worklet';
  return { x: pile.x + (n * 27 - 68) * back, y: pile.y + (n % 2 ? 22 : 17) * back };
}

const ballPlace = ({ places: { pile, basket, back } }: World): Spot => {
  'worklet';
  return { x: lerp(pile.x + 75 * back, basket.x - 50 * back, 0.52), y: pile.y + 2 };
};

function drawBasket(canvas: SkCanvas, { places: { basket, back }, piece, phase, since }: World, { basket: art, lit }: LaundryArt) {
  'worklet';
  // It has one piece less as soon as that flies out.
  const out = phase === 'comes' ? smoothstep(0, 0.3, since / COMING) : phase === 'away' ? 0 : 1;
  const left = phase === 'away' ? smoothstep(0.4, 1, since / CARRYING) : 1 - clamp(piece + out, 0, 12) / 12;
  canvas.save();
  canvas.translate(basket.x, basket.y);
  canvas.scale(back, back);
  drawStamp(canvas, art.hollow, 0, 0, 1, lit);
  if (left > 0.01) {
    canvas.save();
    canvas.clipRect({ x: -60, y: -130, width: 120, height: 76 }, ClipOp.Intersect, false);
    drawStamp(canvas, art.heap, 0, 40 * (1 - left), 1, lit);
    canvas.restore();
  }
  drawStamp(canvas, art.front, 0, 0, 1, lit);
  canvas.restore();
}

/** The shrunken jumper, folded: it is as small as it looks. */
function drawJumper(canvas: SkCanvas, look: Folded | undefined, x: number, y: number, size: number) {
  'worklet';
  if (!look) return;
  drawStamp(canvas, look.roll, x, y - look.each * size, size, look.dyed);
  drawStamp(canvas, look.roll, x, y - 2 * look.each * size, size, look.dyed);
  drawStamp(canvas, look.top, x, y - 2 * look.each * size, size, look.dyed);
}

/** Where it lies beside the pile, after the socks, and seconds in which it gets from there onto the cat. */
const JUMPER_AT = 4;
const HOPS = 0.7;

function drawKnit(canvas: SkCanvas, { back, wool, bands, ribs, rows, hems }: Knit) {
  'worklet';
  canvas.save();
  canvas.clipPath(back, ClipOp.Intersect, true);
  canvas.drawPath(back, wool);
  canvas.drawPath(rows, bands);
  canvas.drawPath(back, ribs);
  canvas.drawPath(hems, ribs);
  canvas.restore();
}

/** It looks over the pile, climbs up from behind, turns twice, lies down and purrs. */
function drawSleeper(canvas: SkCanvas, { since, purrs, still, phase }: World, up: number, lean: number, { cat, knit }: LaundryArt) {
  'worklet';
  const t = phase === 'away' ? CAT.sleeps : since;
  const peeps = smoothstep(0, CAT.peeps, t);
  const climbs = smoothstep(CAT.peeps + 0.9, CAT.climbs, t);
  const below = still ? 0 : 62 - 24 * peeps - 38 * climbs - 13 * Math.sin(Math.PI * climbs);
  const turning = clamp((t - CAT.turns) / (CAT.lies - CAT.turns), 0, 1);
  const round = still ? 1 : Math.cos(4 * Math.PI * (turning * turning * (3 - 2 * turning)));
  const steps = turning > 0 && turning < 1 && !still ? 2.2 * Math.abs(Math.sin(26 * turning)) : 0;
  const tall = still ? 1 : 1 + 0.09 * smoothstep(CAT.climbs, CAT.climbs + 0.4, t) * smoothstep(CAT.lies + 0.7, CAT.lies, t);
  canvas.save();
  canvas.translate(lean - 10, -up - 5);
  if (climbs < 1 && !still) canvas.clipRect({ x: -140, y: -220, width: 280, height: 214 }, ClipOp.Intersect, false); // the pile is before it
  canvas.translate(0, below - steps);
  // The light comes from the left here. Seen from the front it is never thin.
  canvas.scale(-Math.sign(round || 1) * Math.max(0.62, Math.abs(round)), tall);
  const sleeper = {
    catX: 0,
    catK: CAT_SIZE,
    base: 0,
    lampK: 1,
    breath: t * 1.5,
    purr: purrs,
    tail: 0,
    twitch: clamp(purrs - 8.5, 0, 0.5),
    t,
  };
  const wears = knit && t >= CAT.wears;
  drawCat(canvas, sleeper, cat.sheet, cat.shadow, cat.paint, (on) => {
    'worklet';
    if (wears) drawKnit(on, knit);
  });
  canvas.restore();
}

function drawPile(canvas: SkCanvas, world: World, art: LaundryArt) {
  'worklet';
  const { places, load, stack, phase, since, still } = world;
  const { pile, width } = places;
  const { lit, folded, shade } = art;
  const gone = phase === 'away' && !still ? smoothstep(0, 1, since / CARRYING) : 0;
  canvas.save();
  canvas.translate(-gone * (pile.x + 0.3 * width), 0);
  const scale = pileScale(world, art);
  const asleep = phase === 'cat' || phase === 'away';
  // Who sleeps on a pile presses it down, and the pile breathes along.
  const weight = asleep ? smoothstep(CAT.climbs - 0.2, CAT.climbs, phase === 'away' ? CAT.sleeps : since) : 0;
  canvas.save();
  canvas.translate(pile.x, pile.y);
  canvas.scale(scale, scale);
  if (heightOf(stack, folded) > 0) {
    canvas.save();
    canvas.scale(1, 0.2);
    drawLight(canvas, 8, 0, 118, 0.85, shade);
    canvas.restore();
  }
  const { up, lean } = drawStack(canvas, world, folded, 1 - weight * (0.05 + 0.005 * Math.sin(since * 1.5)));
  if (asleep) drawSleeper(canvas, world, up, lean, art);
  canvas.restore();

  const hop = phase === 'cat' ? (since - CAT.wears) / HOPS + 1 : 0;
  if (hop > 0 && hop < 1 && !still) {
    const place = besidePile(world, JUMPER_AT);
    const high = up * scale + 50 * scale;
    const x = lerp(place.x, pile.x + lean * scale, hop);
    drawJumper(canvas, folded[shrunkIn(load)], x, lerp(place.y, pile.y - high, hop) - 50 * Math.sin(Math.PI * hop), 0.36 * places.back);
  }
  let pairs = 0;
  stack.forEach((_, at) => {
    const piece = LOADS[load][at];
    if (piece.what === 'cloth' && piece.odd === 'shrunk' && !(asleep && since > CAT.wears - HOPS) && phase !== 'away') {
      const place = besidePile(world, JUMPER_AT);
      drawJumper(canvas, folded[at], place.x, place.y, 0.36 * places.back);
    }
    if (piece.what === 'sheet') {
      const place = ballPlace(world);
      drawStamp(canvas, art.ball, place.x, place.y, 0.86 * places.back, lit);
    }
    if (piece.what !== 'socks') return;
    for (const look of piece.looks) {
      const place = besidePile(world, pairs++);
      if (look === piece.lone && world.found < 1)
        drawStamp(canvas, art.socks[look], place.x, place.y - 8 * places.back, 0.42 * places.back, lit, 76);
      else drawStamp(canvas, art.pairs[look], place.x, place.y, 0.5 * places.back, lit);
    }
  });
  canvas.restore();
}

function drawSocks(canvas: SkCanvas, world: World, gone: number, { socks, pairs, lit }: LaundryArt) {
  'worklet';
  const { places, piece, phase } = world;
  const { cloth, back } = places;
  const pieces = LOADS[world.load];
  const before = pieces.slice(0, piece).filter(({ what }) => what === 'socks').length * 3;
  const one = pieces[piece];
  const looks: readonly number[] = one?.what === 'socks' ? one.looks : [];
  world.socks.forEach((sock, i) => {
    const rolling = smoothstep(0.3, 0.8, sock.rolled);
    const held = world.sock?.one === sock || world.chosen === sock;
    if (phase === 'goes' && rolling === 0) {
      const place = besidePile(world, before + looks.indexOf(sock.look));
      const [x, y] = [lerp(cloth.x + sock.x * cloth.scale, place.x, gone), lerp(cloth.y + sock.y * cloth.scale, place.y - 8 * back, gone)];
      drawStamp(
        canvas,
        socks[sock.look],
        x,
        y - 46 * Math.sin(Math.PI * gone),
        lerp(cloth.scale, 0.42 * back, gone),
        lit,
        lerp(sock.turn, 76, gone),
      );
    } else if (phase !== 'goes' && rolling < 1) {
      canvas.save();
      canvas.translate(cloth.x + sock.x * cloth.scale, cloth.y + (sock.y - (held ? 7 : 0)) * cloth.scale);
      canvas.rotate(sock.turn, 0, 0);
      const size = cloth.scale * (held ? 1.1 : 1.02) * (1 - 0.45 * rolling);
      canvas.scale(size, size * (1 - 0.5 * rolling));
      lit.setAlphaf(1 - smoothstep(0.6, 1, rolling));
      drawStamp(canvas, socks[sock.look], 0, 0, 1, lit);
      lit.setAlphaf(1);
      canvas.restore();
    }
    // Of a pair only the first draws what both have become.
    if (rolling < 0.4 || world.socks.findIndex((other) => other.look === sock.look) !== i) return;
    const place = besidePile(world, before + looks.indexOf(sock.look));
    const size = cloth.scale * (0.6 + 0.4 * smoothstep(0.4, 0.8, rolling) + 0.14 * Math.sin(Math.PI * smoothstep(0.6, 1, sock.rolled)));
    lit.setAlphaf(smoothstep(0.4, 0.7, rolling));
    drawStamp(
      canvas,
      pairs[sock.look],
      lerp(cloth.x + sock.x * cloth.scale, place.x, gone),
      lerp(cloth.y + sock.y * cloth.scale, place.y, gone) - 46 * Math.sin(Math.PI * gone),
      lerp(size, 0.5 * back, gone),
      lit,
    );
    lit.setAlphaf(1);
  });
}

/** Where in its cover the lost sock lies, in points of the cloth. */
const LUMP = { x: 46, y: 84 };

/** A hill in the cloth: the sock below it shows through. */
function drawLump(canvas: SkCanvas, look: number, { socks, lit, hill, gleam }: LaundryArt) {
  'worklet';
  canvas.save();
  canvas.translate(LUMP.x, LUMP.y);
  canvas.rotate(-60, 0, 0);
  drawLight(canvas, -12, 12, 78, 0.3, hill);
  drawLight(canvas, 10, -6, 58, 0.8, gleam);
  lit.setAlphaf(0.26);
  drawStamp(canvas, socks[look], 0, 0, 1, lit);
  lit.setAlphaf(1);
  canvas.restore();
}

/** The sock that is missing its twin. */
const loneIn = (load: number) => {
  'worklet';
  for (const one of LOADS[load])
    if (one.what === 'socks' && one.lone !== undefined) return { look: one.lone, place: one.looks.indexOf(one.lone) };
};

/** Out of its cover it goes to its twin, which has waited beside the pile. */
function drawFound(canvas: SkCanvas, world: World, { socks, lit }: LaundryArt) {
  'worklet';
  const { places, load, found } = world;
  const { cloth, back } = places;
  const lone = found > 0 && found < 1 ? loneIn(load) : undefined;
  if (!lone) return;
  const place = besidePile(world, lone.place);
  const slips = smoothstep(0, 0.35, found);
  const flies = smoothstep(0.35, 1, found);
  const from = { x: cloth.x + (LUMP.x - 20 * slips) * cloth.scale, y: cloth.y + (LUMP.y + 70 * slips) * cloth.scale };
  const size = lerp(cloth.scale, 0.42 * back, flies);
  const y = lerp(from.y, place.y - 8 * back, flies) - 60 * Math.sin(Math.PI * flies);
  drawStamp(canvas, socks[lone.look], lerp(from.x, place.x, flies), y, size, lit, lerp(-60, 76 + 360, flies));
}

function drawOnTable(canvas: SkCanvas, world: World, art: LaundryArt) {
  'worklet';
  const { cloth } = world.places;
  const { sheet, shift, piece } = world;
  const { wardrobe, shades } = art;
  const look = wardrobe[piece];
  if (!look) return;
  canvas.save();
  canvas.translate(cloth.x, cloth.y);
  canvas.scale(cloth.scale, cloth.scale);
  canvas.translate(shift.x, shift.y);
  drawSheet(canvas, sheet, look, shades);
  const kind = LOADS[world.load][piece];
  const lone = kind.what === 'cloth' && kind.odd === 'full' && world.found === 0 ? loneIn(world.load) : undefined;
  if (lone) drawLump(canvas, lone.look, art);
  canvas.restore();
}

/** The piece under the hands: it flies out of the basket, and in the end onto the pile. */
function drawPiece(canvas: SkCanvas, world: World, art: LaundryArt) {
  'worklet';
  const { places, phase, since, sheet, shift, piece, still, rounder, stack } = world;
  const { cloth, basket, pile, back } = places;
  const kind = LOADS[world.load][piece];
  if (!kind || phase === 'cat' || phase === 'away') return;
  const come = phase === 'comes' && !still ? smoothstep(0, 1, since / COMING) : 1;
  const gone = phase === 'goes' && !still ? smoothstep(0, 1, since / GOING) : 0;
  canvas.save();
  if (come < 1) {
    const small = lerp(0.16, 1, come * come);
    canvas.translate(lerp(basket.x, cloth.x, come), lerp(basket.y - 70 * back, cloth.y, come) - 60 * Math.sin(Math.PI * come));
    canvas.rotate(24 * (1 - come), 0, 0);
    canvas.scale(small, small * (1 - 0.3 * Math.sin(Math.PI * come)));
    canvas.translate(-cloth.x, -cloth.y);
  }
  if (kind.what === 'socks') drawSocks(canvas, world, gone, art);
  else if (kind.what === 'sheet' && rounder > 0.9) {
    const [place, full] = [ballPlace(world), 1.7 * cloth.scale];
    const size = lerp(full, 0.86 * back, gone);
    const hop = 70 * Math.sin(Math.PI * gone);
    art.lit.setAlphaf(smoothstep(0.9, 1, rounder));
    if (rounder < 1 && gone === 0) drawOnTable(canvas, world, art);
    drawStamp(
      canvas,
      art.ball,
      lerp(cloth.x, place.x, gone),
      lerp(cloth.y + 28 * full, place.y, gone) - hop,
      size,
      art.lit,
      260 * gone * (1 - gone),
    );
    art.lit.setAlphaf(1);
  } else if (gone > 0) {
    const scale = pileScale(world, art);
    const shrunk = kind.what === 'cloth' && kind.odd === 'shrunk';
    const to = shrunk ? besidePile(world, JUMPER_AT) : { x: pile.x, y: pile.y - heightOf(stack, art.folded) * scale - 14 * scale };
    const wide =
      (shrunk ? 54 * back : 150 * scale) /
      (cloth.scale * Math.max(60, sheet.band.reduce((most, { x }) => Math.max(most, x + shift.x), 0) * 2));
    canvas.translate(lerp(cloth.x, to.x, gone), lerp(cloth.y, to.y, gone) - 54 * Math.sin(Math.PI * gone));
    canvas.scale(lerp(1, wide, gone), lerp(1, 0.24, gone * gone));
    canvas.translate(-cloth.x, -cloth.y);
    drawOnTable(canvas, world, art);
  } else drawOnTable(canvas, world, art);
  canvas.restore();
}

/** In half, aslant the tip of a sleeve, and a whole side, small and large: a phone has a way of its own to draw each of them. */
const FIRST_FOLDS = [
  { size: 0.1, nx: 0, ny: 1, far: 0 },
  { size: 0.1, nx: -0.995, ny: -0.1, far: 95 },
  { size: 0.1, nx: -1, ny: 0, far: 61 },
  { size: 1, nx: -1, ny: 0, far: 61 },
];

/**
 * A first fold would wait until the phone has made ready how it is drawn: so it is drawn before, where the room covers it. One a frame while
 * the piece flies in, and none of a weave that was folded already: all at once would be felt.
 */
function rehearse(canvas: SkCanvas, world: World, { wardrobe, shades }: LaundryArt) {
  'worklet';
  const { places, sheet, piece, phase, rehearsed } = world;
  const look = wardrobe[piece];
  const kind = LOADS[world.load][piece];
  if (!look || kind.what === 'socks') return;
  const known = rehearsed[kind.weave] ?? 0;
  if (known === FIRST_FOLDS.length) return;
  const until = phase === 'comes' ? known + 1 : FIRST_FOLDS.length;
  for (const { size, ...crease } of FIRST_FOLDS.slice(known, until)) {
    const { layers, rest } = foldOver(sheet.layers, crease);
    canvas.save();
    canvas.translate(places.cloth.x, places.cloth.y);
    canvas.scale(size, size);
    drawLayers(canvas, layers, rest, 0.5, crease, look, shades);
    canvas.restore();
  }
  rehearsed[kind.weave] = until;
}

export function drawLaundry(canvas: SkCanvas, world: World, _area: unknown, art: LaundryArt) {
  'worklet';
  rehearse(canvas, world, art);
  drawStill(canvas, art.room, art.over);
  drawBasket(canvas, world, art);
  drawPile(canvas, world, art);
  drawPiece(canvas, world, art);
  drawFound(canvas, world, art);
}
