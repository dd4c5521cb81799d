/*
 * Draws the machine with the toaster, in the machine's own points. Stand and shelf have painters
 * of their own, and newMachineArt gathers the pictures that drawMachine needs. The drawing keeps
 * nothing between calls: each position follows from the numbers in Machine, where entries of run
 * say how far a part has come into play, and toast, bell and after carry the time or progress of
 * what happens. Order matters throughout, as later things cover earlier ones.
 */
import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkHostRect, type SkImage, Skia } from '@shopify/react-native-skia';
import { across, fill, line } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { flightOf, TOASTS } from './engine';
import { BREAD, NUT_PICTURE, SHELF, TOAST, TOASTER } from './looks';
import { drawBelt, drawRod, drawWheel, type Metal, paintMount, paintPost } from './metal';
import { BITES, type Machine } from './world';

const FIRST = { x: 84, y: 108, radius: 62, hub: 17 } as const;
const SECOND = { x: 212, y: 178, radius: 42, hub: 12, crank: 22 } as const;
const BELLS = { x: 226, y: 74 } as const;
const HAMMER = { x: 168, y: 40 } as const;
/**
 * The joint is how far below its pivot the arm is held by the rod from the crank.
 */
const ARM = { x: 322, y: 44, joint: 58 } as const;
/** `slot`: how high its bread goes in. */
const OVEN = { x: 90, y: SHELF - 3, scale: 0.52, slot: 62 } as const;

export type MachineArt = Metal & {
  toast: SkImage;
  slices: [SkHostRect, SkHostRect];
  /** What it toasts if nobody looks: a coral one, which turns honey under the butter. */
  nuts: SkImage;
  /**
   * In the same order as slices: the plain one first, the buttered one second, so one index serves
   * bread and nut.
   */
  pair: [SkHostRect, SkHostRect];
  bell: Still;
  toaster: Still;
  knife: Still;
  glow: Soft;
};

/**
 * Wheels stand on posts from the shelf, while arm and hammer hang from above. The places are the
 * constants drawMachine uses too, so moving one here moves its axle with it.
 */
export function paintStand(canvas: SkCanvas, dark: boolean) {
  paintMount(canvas, dark, ARM.x, 11);
  paintMount(canvas, dark, HAMMER.x, 8);
  paintPost(canvas, dark, FIRST.x, FIRST.y, SHELF, 13);
  paintPost(canvas, dark, SECOND.x, SECOND.y, SHELF, 11);
  paintPost(canvas, dark, ARM.x, 14, ARM.y, 12);
  paintPost(canvas, dark, HAMMER.x, 14, HAMMER.y, 8);
}

/** On which all machines stand. */
export function paintShelf(canvas: SkCanvas, dark: boolean) {
  // The shadow comes first, under the plank. Both reach far beyond the machine's 412 points, from
  // -400 to 900.
  canvas.drawRect(Skia.XYWHRect(-400, SHELF + 12, 1300, 16), fill(dark ? '#05080F' : '#1D2C48', 0.3, 8));
  const plank = across(
    [0, SHELF - 4],
    [0, SHELF + 15],
    [
      [0, dark ? '#66728F' : '#A9B8D3'],
      [0.28, dark ? '#4B566F' : '#8496B8'],
      [1, dark ? '#2E374B' : '#56688C'],
    ],
  );
  canvas.drawRect(Skia.XYWHRect(-400, SHELF - 4, 1300, 19), plank);
  canvas.drawRect(Skia.XYWHRect(-400, SHELF - 4, 1300, 1.4), fill('#FFFFFF', dark ? 0.16 : 0.45));
}

const paintKnife = () =>
  paintStill(
    [-34, -26, 68, 64],
    (canvas) => {
      const blade = Skia.RRectXY(Skia.XYWHRect(-30, -7, 60, 15), 7, 7);
      canvas.save();
      canvas.translate(3, 6);
      canvas.drawRRect(blade, fill('#1A2236', 0.3, 3));
      canvas.restore();
      canvas.drawRRect(
        blade,
        across(
          [0, -7],
          [0, 8],
          [
            [0, '#F7FAFF'],
            [0.4, '#C3CDDD'],
            [1, '#8492AC'],
          ],
        ),
      );
      canvas.drawLine(-22, -3.6, 20, -3.6, line('#FFFFFF', 1.6, 0.8));
      canvas.drawRRect(
        Skia.RRectXY(Skia.XYWHRect(-7, -22, 14, 20), 5, 5),
        across(
          [-7, 0],
          [7, 0],
          [
            [0, '#F08A7C'],
            [0.5, '#DC6A5C'],
            [1, '#A8453C'],
          ],
        ),
      );
    },
    3,
  );

export const newMachineArt = (pictures: { toast: SkImage; bell: Still; toaster: SkImage; nuts: SkImage }, metal: Metal): MachineArt => {
  const { width, height } = NUT_PICTURE;
  return {
    ...metal,
    toast: pictures.toast,
    slices: [Skia.XYWHRect(0, 0, TOAST, TOAST), Skia.XYWHRect(TOAST, 0, TOAST, TOAST)],
    nuts: pictures.nuts,
    pair: [Skia.XYWHRect(0, 0, width, height), Skia.XYWHRect(0, 2 * height, width, height)],
    bell: pictures.bell,
    toaster: stillOf(pictures.toaster, [-146, -200, TOASTER.width, TOASTER.height]),
    knife: paintKnife(),
    glow: newSoft('#FF8A3A', 32, BlendMode.Plus),
  };
};

/** A nut is as wide as a slice, and stands on the same place. */
const NUT_HIGH = (BREAD.side * NUT_PICTURE.height) / NUT_PICTURE.width;

function drawSlice(
  canvas: SkCanvas,
  which: 0 | 1,
  x: number,
  y: number,
  turn: number,
  nut: boolean,
  { toast, slices, nuts, pair, over }: MachineArt,
) {
  'worklet';
  const { side } = BREAD;
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate(turn, 0, 0);
  // The picture is set by its foot. A nut is 122 * 120 / 160 = 91.5 high, so it begins at 61 -
  // 91.5 = -30.5 and ends at 61, just where a slice ends.
  const high = nut ? NUT_HIGH : side;
  canvas.drawImageRectOptions(
    nut ? nuts : toast,
    nut ? pair[which] : slices[which],
    { x: -side / 2, y: side / 2 - high, width: side, height: high },
    FilterMode.Linear,
    MipmapMode.Linear,
    over,
  );
  canvas.restore();
}

/** Teeth leave small bows. From the upper right corner on. */
const BITTEN = [
  [40, -42],
  [44, 6],
  [4, -36],
  [8, 16],
  [-36, -14],
] as const;

/**
 * Cuts bites out of all that is drawn afterwards, until the caller restores the canvas. There are
 * five places in BITTEN, and more bites than that would fail on reading the next. The places are
 * counted from BREAD, where the slice lies after its flight.
 */
function biteOff(canvas: SkCanvas, bites: number) {
  'worklet';
  const gone = Skia.PathBuilder.Make();
  for (let n = 0; n < bites; n++) {
    const [x, y] = BITTEN[n];
    for (let i = 0; i < 7; i++) {
      // Adding n turns the ring of small bows, so that bites differ from each other.
      const turn = (i / 7) * 2 * Math.PI + n;
      gone.addCircle(BREAD.x + x + 20 * Math.cos(turn), BREAD.y + y + 20 * Math.sin(turn), 13);
    }
    gone.addCircle(BREAD.x + x, BREAD.y + y, 24);
  }
  const path = gone.detach();
  canvas.clipPath(path, ClipOp.Difference, true);
  // The path is made anew for each drawing, so its native memory is given back at once.
  path.dispose();
}

/** How much butter one sees on it. */
function spreadOf(butter: number, after: number, trick: Machine['trick']) {
  'worklet';
  // On the dry trick the butter goes away again: with butter 1 and after 0.25, 0.75 is still seen.
  // A negative after takes nothing off.
  return trick === 'dry' ? butter * (1 - Math.max(0, after)) : butter;
}

function drawBread(canvas: SkCanvas, { toast, butter, bites, run, after, trick }: Machine, art: MachineArt) {
  'worklet';
  const nut = trick === 'nut';
  const flight = flightOf(trick);
  // 0 until the bread pops out at TOASTS, and 1 once its flight is over.
  const flies = clamp((toast - TOASTS) / flight, 0, 1);
  if (run[6] > 0.05 && flies <= 0) {
    // it sinks into the slot, and a corner looks out
    const down = smoothstep(0, 0.7, toast);
    canvas.save();
    // Only what is above the slot, at 297 - 62 = 235, may be seen. Sunk fully, a slice has its
    // middle at 249 and its top at 188, so 47 points look out.
    canvas.clipRect({ x: OVEN.x - 80, y: 0, width: 160, height: OVEN.y - OVEN.slot }, ClipOp.Intersect, true);
    drawSlice(canvas, 0, OVEN.x, OVEN.y - OVEN.slot - 58 + 72 * down, 0, nut, art);
    canvas.restore();
  }
  if (flies <= 0 || bites >= BITES) return;
  canvas.save();
  const over = trick === 'falls' ? Math.max(0, after) : 0;
  const spreads = spreadOf(butter, after, trick);
  if (over > 0) {
    // It falls towards us, and lies there with its back up.
    const foot = SHELF - 2;
    // Moving to the foot, scaling and moving back keeps the foot near the shelf while the slice
    // gets flatter. Halfway over, it is still 0.71 as high; it never gets flatter than 0.2.
    canvas.translate(0, foot + 5 * over);
    canvas.scale(1, Math.max(0.2, Math.abs(Math.cos((Math.PI / 2) * over))));
    canvas.translate(0, -foot);
  }
  if (bites > 0) biteOff(canvas, bites);
  const bow = Math.sin(Math.PI * flies);
  // A wobble in degrees that dies away after landing. It starts from 0, so there is no jump when
  // the flight ends.
  const settle = flies >= 1 ? 4 * Math.exp(-5 * (toast - TOASTS - flight)) * Math.sin(22 * (toast - TOASTS - flight)) : 0;
  const x = lerp(OVEN.x, BREAD.x, flies);
  // The bow is 0 at both ends and 1 halfway. There a slice is at 237.5 - 105 = 132.5, while the
  // bitten one is at -322.5, above the machine.
  const y = lerp(OVEN.y - OVEN.slot - 10, BREAD.y, flies) - (trick === 'bitten' ? 560 : 105) * bow;
  drawSlice(canvas, 0, x, y, 360 * flies + settle, nut, art);
  // Once it has turned more than half over, its buttered side is not drawn.
  if (spreads > 0 && over < 0.5) {
    // the knife leaves a wavy edge
    const edge = BREAD.y - 54 + 112 * spreads;
    // The buttered picture lies over the plain one, cut off at the edge the knife has reached.
    // With half the butter the edge is near 250 - 54 + 56 = 252.
    const spread = Skia.PathBuilder.Make()
      .moveTo(BREAD.x - 70, BREAD.y - 70)
      .lineTo(BREAD.x + 70, BREAD.y - 70);
    for (let x = 70; x >= -70; x -= 35) spread.quadTo(BREAD.x + x + 18, edge + (x % 2 ? 9 : -8), BREAD.x + x, edge + 2 * Math.sin(x));
    const path = spread.close().detach();
    canvas.clipPath(path, ClipOp.Intersect, true);
    path.dispose();
    drawSlice(canvas, 1, BREAD.x, BREAD.y, settle, nut, art);
  }
  canvas.restore();
}

export function drawMachine(canvas: SkCanvas, machine: Machine, art: MachineArt) {
  'worklet';
  const { run, turn, second, bell, toast, butter, after, trick } = machine;
  drawWheel(canvas, 0, turn, FIRST.x, FIRST.y, FIRST.radius, art);
  drawWheel(canvas, 1, second, SECOND.x, SECOND.y, SECOND.radius, art);
  drawBelt(canvas, FIRST, SECOND, run[1], art);

  // bell and hammer
  const ringing = 5 * Math.exp(-3 * bell) * Math.sin(40 * bell);
  // The bell swings about the point it hangs from. The sine makes it start from rest, and after
  // one unit of time hardly a twentieth of the 5 degrees is left.
  canvas.save();
  canvas.translate(BELLS.x, BELLS.y);
  canvas.rotate(ringing, 0, -30);
  canvas.scale(0.62, 0.62);
  drawStill(canvas, art.bell, art.over);
  canvas.restore();
  // Angles count from the right, downwards: at 1.5 the hammer hangs almost straight down, and at
  // 1.15 it is ready. When bell is 0 it is at 0.62, up against the bell, and then it falls back
  // quickly.
  const ready = lerp(1.5, 1.15, run[3]);
  const hammer = lerp(ready, 0.62, Math.exp(-9 * bell) * run[3]);
  const [hx, hy] = [HAMMER.x + 40 * Math.cos(hammer), HAMMER.y + 40 * Math.sin(hammer)];
  drawRod(canvas, HAMMER.x, HAMMER.y, hx, hy, art);
  drawStamp(canvas, art.knobs[1], hx, hy, 9, art.over);

  // Until it pops out, the bread is drawn before the toaster, which covers it. From TOASTS on it
  // is drawn after it, and flies in front. The two conditions never hold together.
  if (run[6] > 0.05 && toast < TOASTS) drawBread(canvas, machine, art);
  canvas.save();
  canvas.translate(OVEN.x, OVEN.y);
  canvas.scale(OVEN.scale, OVEN.scale);
  drawStill(canvas, art.toaster, art.over);
  canvas.restore();
  const heat = run[5] * (toast > TOASTS ? Math.exp(-1.2 * (toast - TOASTS)) : 1);
  canvas.save();
  canvas.translate(OVEN.x, OVEN.y - OVEN.slot);
  // Flattened, the round glow fits an opening seen from the side.
  canvas.scale(1, 0.42);
  drawSoft(canvas, 0, 0, 74, 0.75 * heat, art.glow);
  drawSoft(canvas, 0, 0, 46, 0.7 * heat, art.glow);
  canvas.restore();
  if (toast >= TOASTS) drawBread(canvas, machine, art);

  // the crank drives the arm, and the arm has a knife
  const swing = 0.31 * Math.cos(second) * run[4];
  // The knife waits until the flight is over, then comes down. It stays down while there is butter
  // to spread, or while dry butter goes away, and afterwards rests at about a third of the way.
  const lowered = run[7] * smoothstep(0, 0.7, toast - TOASTS - flightOf(trick)) * (butter < 1 || (trick === 'dry' && after < 1) ? 1 : 0.35);
  // The reach follows the edge of the butter: 150 at its start and 254 at its end. Lifted to 0.35
  // after that, it is 104 + 0.35 * 150 = 156.5.
  const long = lerp(104, BREAD.y - 56 + 104 * spreadOf(butter, after, trick) - ARM.y, lowered);
  const [x, y] = [ARM.x + long * Math.sin(swing), ARM.y + long * Math.cos(swing)];
  const pin = { x: SECOND.x + SECOND.crank * Math.cos(second), y: SECOND.y + SECOND.crank * Math.sin(second) };
  const joint = { x: ARM.x + ARM.joint * Math.sin(swing), y: ARM.y + ARM.joint * Math.cos(swing) };
  drawRod(canvas, ARM.x, ARM.y, x, y - 12, art);
  // The rod grows into its place: at first it hangs 60 down from the pin, and with run[4] at 1 it
  // reaches the joint.
  if (run[4] > 0.02) drawRod(canvas, pin.x, pin.y, lerp(pin.x, joint.x, run[4]), lerp(pin.y + 60, joint.y, run[4]), art);
  drawStamp(canvas, art.knife, x, y, 0.9, art.over, (-swing * 180) / Math.PI / 2);
  // Knobs come last, to cover the ends of the rods.
  for (const at of [ARM, joint, pin, FIRST, SECOND, HAMMER]) drawStamp(canvas, art.knobs[0], at.x, at.y, 5, art.over);
}
