/*
 * Draws the three machines that give a show: a candle, a flower in the rain and a box that
 * switches itself off. A frame follows from the machine's state alone: secondsOf gives the moment
 * in the show, and smoothsteps around the times from show.ts tell how far each movement has come.
 * So a held moment can be drawn as well as a running one. The entries of run bring in the parts as
 * their bolts are tightened. What is drawn later covers what came before, which is how joints and
 * the hand get hidden.
 */
import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColorFilter,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
} from '@shopify/react-native-skia';
import { across, around, evenly, fill, line } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { SHELF, THING_SCALE, THINGS } from './looks';
import { dimmed, drawBelt, drawRod, drawWheel, type Metal, paintKnob, paintMount, paintPost } from './metal';
import { BLOWS, CLOSES, LIGHTS, opensAt, POURS, pushesAt, secondsOf } from './show';
import type { Machine } from './world';

type Thing = keyof typeof THINGS;

/**
 * The sheet and the three stills named here are released by freeShow. What comes from Metal is
 * shared with it and is not released there.
 */
export type ShowArt = Metal & {
  things: SkImage;
  parts: Record<Thing, SkHostRect>;
  flame: Still;
  drop: Still;
  lid: Still;
  wood: SkPaint;
  glow: Soft;
  smoke: Soft;
};

const FOOT = SHELF - 3;

/** Where a wheel's crank is by now. */
const pinOf = ({ x, y, crank }: { x: number; y: number; crank: number }, turn: number) => {
  'worklet';
  // As y grows downwards, a growing turn goes clockwise. The candle's crank of 16 has its pin at
  // (164, 224) for a turn of 0, and at (148, 240) a quarter turn later.
  return { x: x + crank * Math.cos(turn), y: y + crank * Math.sin(turn) };
};

/**
 * These places depend on each other. From the arm's pivot to the wick it is about 193, and the
 * match ends at 190 - 4 = 186, so it stops some 7 short of the wick, inside the flame. Move one
 * and the others have to follow.
 */
const CANDLE = {
  first: { x: 74, y: 104, radius: 54, hub: 15 },
  second: { x: 148, y: 224, radius: 38, hub: 11, crank: 16 },
  arm: { x: 222, y: 30, long: 190, joint: 96 },
  wick: { x: 301, y: 206 },
  horn: { x: 362, high: 66 },
} as const;
const RAIN = {
  first: { x: 62, y: 214, radius: 50, hub: 14 },
  second: { x: 158, y: 104, radius: 38, hub: 11, crank: 15 },
  can: { x: 262, y: 84 },
  flower: { x: 316, top: 214 },
  umbrella: { high: 64, low: 186 },
} as const;
/**
 * The lid turns at 252 and is LID = 76 long, so closed it ends at 328, just before the lever at
 * 340.
 */
const BOX = {
  first: { x: 78, y: 106, radius: 54, hub: 15 },
  second: { x: 176, y: 216, radius: 40, hub: 12, crank: 18 },
  x: 306,
  lid: { x: 252, y: 238 },
  lever: { x: 340, y: 238, long: 42 },
  lamp: { x: 372, high: 18, low: 66 },
} as const;

const paintFlame = () =>
  paintStill(
    [-0.7, -1.7, 1.4, 1.9],
    (canvas) => {
      // The foot of the flame is the origin and its tip is 1.55 above, so a place given for a
      // flame is where it burns, not its middle.
      const path = Skia.PathBuilder.Make()
        .moveTo(0, 0)
        .cubicTo(-0.62, -0.1, -0.5, -0.72, 0, -1.55)
        .cubicTo(0.5, -0.72, 0.62, -0.1, 0, 0)
        .close()
        .detach();
      canvas.drawPath(path, around([0, -0.3], 1.3, evenly(['#FFFDF0', '#FFE08A', '#FF9B3D', '#E0532A'])));
      path.dispose();
    },
    60,
  );

const LID = 76;
const paintLid = () =>
  paintStill(
    [-4, -10, LID + 8, 18],
    (canvas) => {
      // The hinge is the origin and the board lies to its right, so negative degrees lift the free
      // end.
      const board = Skia.RRectXY(Skia.XYWHRect(0, -7, LID, 10), 3, 3);
      const inks = evenly(['#E2A867', '#B57A45', '#7E5030']);
      canvas.drawRRect(board, across([0, -7], [0, 3], inks));
      canvas.drawLine(3, -5.6, LID - 3, -5.6, line('#FFE0B0', 1.2, 0.6));
      canvas.drawCircle(0, -2, 3.4, fill('#E8B85A'));
    },
    3,
  );

export const newShowArt = (things: SkImage, metal: Metal, dim: SkColorFilter | null): ShowArt => ({
  ...metal,
  things,
  parts: Object.fromEntries(
    Object.entries(THINGS).map(([name, { left, width, height }]) => [name, Skia.XYWHRect(left, 0, width, height)]),
  ) as Record<Thing, SkHostRect>,
  flame: paintFlame(),
  drop: paintKnob(['#FFFFFF', '#BFE6F5', '#6FB0D2']),
  lid: paintLid(),
  wood: dimmed(line('#D9AE78', 4), dim),
  glow: newSoft('#FFB45A', 32, BlendMode.Plus),
  smoke: newSoft('#E8EEF8', 24),
});

/**
 * Nothing may be drawn with this art afterwards, since its images are gone.
 */
export function freeShow({ things, flame, drop, lid }: ShowArt) {
  'worklet';
  things.dispose();
  for (const { image } of [flame, drop, lid]) image.dispose();
}

/**
 * The keys are the names that a machine has in made, so the stand can be looked up by it.
 */
export const paintShowStand = {
  candle(canvas: SkCanvas, dark: boolean) {
    const { first, second, arm, horn } = CANDLE;
    paintMount(canvas, dark, arm.x, 11);
    paintMount(canvas, dark, horn.x, 9);
    paintPost(canvas, dark, first.x, first.y, SHELF, 13);
    paintPost(canvas, dark, second.x, second.y, SHELF, 11);
    paintPost(canvas, dark, arm.x, 14, arm.y, 12);
  },
  umbrella(canvas: SkCanvas, dark: boolean) {
    const { first, second, can, flower } = RAIN;
    paintMount(canvas, dark, flower.x, 10);
    paintPost(canvas, dark, first.x, first.y, SHELF, 12);
    paintPost(canvas, dark, second.x, second.y, SHELF, 11);
    paintPost(canvas, dark, can.x - 6, can.y + 8, SHELF, 10);
  },
  box(canvas: SkCanvas, dark: boolean) {
    const { first, second, lamp } = BOX;
    paintMount(canvas, dark, lamp.x, 10);
    paintPost(canvas, dark, first.x, first.y, SHELF, 13);
    paintPost(canvas, dark, second.x, second.y, SHELF, 11);
  },
};

/** In degrees; narrower than it is if it is folded. */
function drawThing(canvas: SkCanvas, name: Thing, x: number, y: number, { things, parts, over }: ShowArt, turn = 0, wide = 1) {
  'worklet';
  // THINGS also says which point of a picture is its anchor. The picture is shifted by that much,
  // so the anchor lands on x and y, and the thing turns and folds around it.
  const { x: left, y: top, width, height } = THINGS[name];
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate(turn, 0, 0);
  // The scale comes after the turn, so that a folded thing gets narrower across itself and not
  // across the screen.
  canvas.scale(THING_SCALE * wide, THING_SCALE);
  canvas.drawImageRectOptions(things, parts[name], { x: -left, y: -top, width, height }, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();
}

function drawFlame(canvas: SkCanvas, x: number, y: number, size: number, lean: number, art: ShowArt) {
  'worklet';
  // A flame that is starting or nearly out would be a mere speck with a glow, so below half a unit
  // there is none.
  if (size < 0.5) return;
  drawSoft(canvas, x, y - 0.8 * size, 3.4 * size, 0.5, art.glow);
  drawStamp(canvas, art.flame, x, y, size, art.over, lean);
}

function drawCandle(canvas: SkCanvas, machine: Machine, art: ShowArt) {
  'worklet';
  const { run, turn, second, pace } = machine;
  const t = secondsOf(machine);
  const { first, second: small, arm, wick, horn } = CANDLE;
  drawWheel(canvas, 0, turn, first.x, first.y, first.radius, art);
  drawWheel(canvas, 1, second, small.x, small.y, small.radius, art);
  drawBelt(canvas, first, small, run[1], art);

  // Until its bolt is tight the candle hangs its head.
  drawThing(canvas, 'candle', 300, FOOT, art, 9 * (1 - run[5]));
  const blown = clamp((t - BLOWS) / 0.3, 0, 1);
  // It takes 0.3 seconds to catch and as long to go out. At 4.75 blown is 0.5, so the flame has
  // half its size and leans over by about 31 degrees.
  const burns = smoothstep(LIGHTS, LIGHTS + 0.3, t) * (1 - blown);
  const flicker = Math.sin(11 * t) + 0.6 * Math.sin(17.3 * t);
  if (run[7] > 0) drawFlame(canvas, wick.x, wick.y + 3, (15 + 0.7 * flicker) * burns, 1.6 * flicker - 62 * blown, art);
  const rises = t - BLOWS - 0.25;
  // Four puffs follow each other by 0.3 seconds and live for 1.9. One second after the first, they
  // are 1.0, 0.7, 0.4 and 0.1 old. They drift to the left, away from the horn.
  for (let n = 0; n < 4 && rises > 0; n++) {
    const up = rises - 0.3 * n;
    if (up <= 0 || up > 1.9) continue;
    drawSoft(canvas, wick.x - 26 * up + 5 * Math.sin(4 * up + n), wick.y - 6 - 34 * up, 8 + 10 * up, 0.4 * (1 - up / 1.9), art.smoke);
  }

  // The arm feels its way, until it knows where the wick is.
  const reach = Math.atan2(wick.x - arm.x, wick.y - arm.y);
  // The arm sets out at 0.3 and arrives at 1.2, stays for 0.3 seconds while the wick catches, and
  // is back at 2.4.
  const goes = smoothstep(0.3, LIGHTS, t) * (1 - smoothstep(LIGHTS + 0.3, LIGHTS + 1.2, t));
  const lean = lerp(0.04 + 0.12 * Math.sin(second) * run[3], reach, goes * run[7]);
  // The lean is measured from straight down, so the sine goes with x and the cosine with y. The
  // arctangent for reach takes its arguments in the same order.
  const [dx, dy] = [Math.sin(lean), Math.cos(lean)];
  const long = arm.long - 4;
  drawRod(canvas, arm.x, arm.y, arm.x + (long - 34) * dx, arm.y + (long - 34) * dy, art);
  const tip = { x: arm.x + long * dx, y: arm.y + long * dy };
  const pin = pinOf(small, second);
  // With a loose bolt the rod hangs 50 straight down from the crank; as run[3] grows its end moves
  // over to the joint on the arm.
  drawRod(canvas, pin.x, pin.y, lerp(pin.x, arm.x + arm.joint * dx, run[3]), lerp(pin.y + 50, arm.y + arm.joint * dy, run[3]), art);
  canvas.drawLine(arm.x + (long - 36) * dx, arm.y + (long - 36) * dy, tip.x, tip.y, art.wood);
  drawStamp(canvas, art.knobs[1], tip.x, tip.y, 4, art.over);
  // Once the last bolt takes hold the match burns by the show's clock and goes out between 1.8 and
  // 2.1. Before that its flame follows the pace of the machine.
  const alight = machine.after >= 1 || run[7] > 0 ? 1 - smoothstep(LIGHTS + 0.6, LIGHTS + 0.9, t) : pace;
  drawFlame(canvas, tip.x, tip.y + 1, 9 * run[4] * alight, 6 * Math.sin(13 * t + second), art);

  const y = lerp(horn.high, wick.y - 8, run[6]);
  // The horn is pressed at once, 0.12 seconds before the flame yields, and eases off after BLOWS:
  // 0.2 seconds later about 0.37 of the squeeze is left.
  const squeeze = Math.exp(-5 * Math.max(0, t - BLOWS)) * (t > BLOWS - 0.12 ? 1 : 0);
  drawRod(canvas, horn.x, 14, horn.x, y, art);
  drawThing(canvas, 'horn', horn.x - 6 * squeeze, y, art, 0, 1 - 0.09 * squeeze);
  for (const { x, y } of [first, small, arm, pin]) drawStamp(canvas, art.knobs[0], x, y, 5, art.over);
}

/** Drops that are in the air at once; and seconds that one takes. */
const [DROPS, FALLS] = [7, 0.62];

function drawRain(canvas: SkCanvas, machine: Machine, art: ShowArt) {
  'worklet';
  const { run, turn, second, pace } = machine;
  const t = secondsOf(machine);
  const { first, second: small, can, flower, umbrella } = RAIN;
  drawWheel(canvas, 0, turn, first.x, first.y, first.radius, art);
  drawWheel(canvas, 1, second, small.x, small.y, small.radius, art);
  drawBelt(canvas, first, small, run[1], art);

  const runs = run[7] > 0;
  // The can tips from 0.1 to 0.7 and comes back from 5.3 to 6.0. Both factors are needed: the
  // first stays at 1 once it is there, and the second ends it.
  const pours = runs ? smoothstep(0.1, POURS, t) * (1 - smoothstep(CLOSES - 0.3, CLOSES + 0.4, t)) : 0;
  const opens = opensAt(machine);
  const open = runs ? smoothstep(opens, opens + 0.22, t) * (1 - smoothstep(CLOSES + 0.2, CLOSES + 0.7, t)) : 0;
  const edge = lerp(umbrella.high, umbrella.low, run[6]);
  const roof = edge - 40;
  // What falls on it makes the flower nod.
  const wet = runs && t > POURS + 0.4 && t < Math.min(opens + 0.3, CLOSES) ? 1 : 0;
  drawThing(canvas, 'daisy', flower.x, FOOT, art, 5 * wet * Math.sin(15 * t) + 13 * (1 - run[5]));

  const lip = { x: 314, y: 103 };
  for (let n = 0; n < DROPS; n++) {
    // No drop is stored: its birth is worked out from the time. At t = 2 drop 0 is in its fourth
    // round, born at 3 * 0.62 = 1.86, so its age is 0.14 and it has fallen about 12. The others
    // are shifted by sevenths of a round.
    const born = (Math.floor((t - (n * FALLS) / DROPS) / FALLS) + n / DROPS) * FALLS;
    const age = t - born;
    // The birth counts here, not the present moment, so drops already in the air finish their fall
    // after the can has stopped.
    if (!runs || born < POURS || born > CLOSES - 0.4) continue;
    const aside = 7 * Math.sin(5 * n + 2);
    const falls = lip.y + 40 * age + 330 * age * age;
    // The umbrella catches drops from 0.1 seconds after it starts to open. Its top slopes, so
    // those further from the middle fall a little deeper before they are stopped.
    const stops = t > opens + 0.1 ? roof + 0.25 * Math.abs(aside) : flower.top;
    if (falls < stops) drawStamp(canvas, art.drop, lip.x + aside, falls, 2.6, art.over);
    else if (stops < flower.top) {
      // it runs off the umbrella, on either side
      const off = Math.min(1, (falls - stops) / 70);
      // Even drops run to the left and odd ones to the right, at most 66 to the side and 36 down.
      const side = n % 2 ? 1 : -1;
      drawStamp(canvas, art.drop, flower.x + side * (8 + 58 * off), roof + 2 + 36 * off * off, 2.4, art.over);
    }
  }
  // Before it knows what for, it only drips.
  if (!runs && run[4] > 0.5 && pace > 0.1) {
    // The drip hangs on the second wheel and not on the clock, so it falls once in 4 radians and
    // halts with the wheel.
    const age = (second / 4) % 1;
    drawStamp(canvas, art.drop, can.x + 50, can.y - 14 + 190 * age * age, 2.4 * pace, art.over);
  }

  if (run[6] > 0.01) {
    drawRod(canvas, flower.x, 14, flower.x, roof - 8, art);
    // Folded it has 0.16 of its width. The shiver belongs to the moment of opening: half a second
    // away from it, less than 0.002 is left.
    drawThing(
      canvas,
      'umbrella',
      flower.x,
      edge,
      art,
      0,
      lerp(0.16, 1, open) + 0.04 * Math.sin(30 * (t - opens)) * Math.exp(-6 * Math.abs(t - opens)),
    );
  }
  // The rocking fades as the pouring sets in, so the two never add up to more than the can should
  // tip.
  const tilt = 38 * pours + 6 * Math.sin(second) * run[3] * pace * (1 - pours);
  const pin = pinOf(small, second);
  const grip = { x: can.x - 30, y: can.y - 4 - 16 * pours };
  drawRod(canvas, pin.x, pin.y, lerp(pin.x, grip.x, run[3]), lerp(pin.y + 54, grip.y, run[3]), art);
  drawThing(canvas, 'can', can.x, can.y, art, tilt);
  for (const { x, y } of [first, small, pin]) drawStamp(canvas, art.knobs[0], x, y, 5, art.over);
}

function drawBox(canvas: SkCanvas, machine: Machine, art: ShowArt) {
  'worklet';
  const { run, turn, second, pace } = machine;
  const t = secondsOf(machine);
  const { first, second: small, x, lid, lever, lamp } = BOX;
  drawWheel(canvas, 0, turn, first.x, first.y, first.radius, art);
  drawWheel(canvas, 1, second, small.x, small.y, small.radius, art);
  drawBelt(canvas, first, small, run[1], art);

  // The bolt has to be as tight here as stepShow wants it before time runs. A moment past 8 lies
  // beyond this show's 4.6 seconds, so before the first show has ended it counts as waiting.
  const runs = run[7] > 0.4 && !(machine.after < 1 && t > 8);
  const pushes = pushesAt(machine);
  const on = runs ? smoothstep(0, 0.1, t) * (1 - smoothstep(pushes, pushes + 0.1, t)) : 0;
  const shines = runs ? on : run[4] * pace * (Math.sin(3 * second) + Math.sin(7.3 * second) > 0.7 ? 0.8 : 0);

  const low = lerp(lamp.high, lamp.low, run[3]);
  canvas.drawLine(lamp.x, 14, lamp.x, low + 3, art.belt[0]);
  drawThing(canvas, 'lamp', lamp.x, low, art, 3 * Math.sin(2.3 * t) * Math.exp(-0.9 * t));
  if (shines > 0) {
    drawSoft(canvas, lamp.x, low + 38, 92, 0.55 * shines, art.glow);
    drawSoft(canvas, lamp.x, low + 38, 34, 0.8 * shines, art.glow);
  }

  // Out of the box comes a hand.
  const out = runs ? smoothstep(pushes - 0.5, pushes - 0.2, t) * (1 - smoothstep(pushes + 0.35, pushes + 0.75, t)) : 0;
  if (out > 0) {
    // The hand pushes from 0.14 seconds before the switch goes over to 0.07 after it, and then
    // draws back. For a switch at 1.3 that is from 1.16 to 1.37, while the light fades from 1.3 to
    // 1.4.
    const along = smoothstep(pushes - 0.14, pushes + 0.07, t) * (1 - smoothstep(pushes + 0.15, pushes + 0.45, t));
    const wrist = { x: 282 + 36 * along, y: lerp(FOOT - 4, 234, out) };
    drawRod(canvas, 290, FOOT - 10, wrist.x, wrist.y, art);
    drawThing(canvas, 'hand', wrist.x, wrist.y, art, 8 * along);
  }
  // In radians from upright: the lever leans left towards the box while the lamp is on, and right
  // when it is off, the way the hand pushes it.
  const up = lerp(-0.42, 0.46, 1 - on);
  const long = lever.long * run[6];
  const knob = { x: lever.x + long * Math.sin(up), y: lever.y - long * Math.cos(up) };
  if (long > 4) {
    drawRod(canvas, lever.x, lever.y, knob.x, knob.y, art);
    drawStamp(canvas, art.knobs[1], knob.x, knob.y, 7, art.over);
  }
  const pin = pinOf(small, second);
  drawRod(canvas, pin.x, pin.y, x - 46, FOOT - 22, art);
  // The box comes after the arm and the rod from the crank, because it has to cover the ends that
  // are inside it.
  drawThing(canvas, 'box', x, FOOT, art);
  const opens = runs ? smoothstep(pushes - 0.65, pushes - 0.4, t) * (1 - smoothstep(pushes + 0.75, pushes + 0.95, t)) : 0;
  // It is curious, long before it is its turn.
  const peeps = run[5] * pace * (runs ? 0 : Math.max(0, Math.sin(second)) * 9);
  // The lid trembles by up to 7 degrees between 0.5 and 0.65 seconds before the push. For a push
  // at 2.7 that lasts until 2.05; for one at 0.8 there is no time for it.
  const thinks = runs && t < pushes - 0.65 && t > 0.5 ? 7 * Math.max(0, Math.sin(7 * t)) : 0;
  drawStamp(canvas, art.lid, lid.x, lid.y, 1, art.over, -104 * opens - peeps - thinks);
  for (const { x, y } of [first, small, pin]) drawStamp(canvas, art.knobs[0], x, y, 5, art.over);
}

export function drawShow(canvas: SkCanvas, machine: Machine, art: ShowArt) {
  'worklet';
  // Whatever is neither of the first two is drawn as the box, so this is meant for machines that
  // isShow accepts.
  if (machine.made === 'candle') drawCandle(canvas, machine, art);
  else if (machine.made === 'umbrella') drawRain(canvas, machine, art);
  else drawBox(canvas, machine, art);
}
