/*
 * Paints a round brass timer dial in two layers. What has no phase colour is painted once into
 * stills by paintBrass, and what takes a phase's colours is a set of ready paints from enamelOf.
 * The worklets drawBody and then drawArc only place those stills and use those paints, so they
 * build no paint of their own. The same Dial has to serve brass, enamel and drawing, or the arc
 * would miss its groove.
 */
import { PaintStyle, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { across, around, evenly, fill, type Ink, line, oval, type Stop, stroke } from '@/kit/canvas/brush';
import { band, polish, sweep } from '@/kit/canvas/metal';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { PHASES, type Phase } from './phases';

/** The dial's measures, all from the side of its square. */
export function dialOf(size: number) {
  const centre = size / 2;
  // The groove is never thinner than 10, a floor that holds below a size of about 182. At 300 it
  // is 16.5, and the radius, which runs along the middle of the groove, is 150 - 16.5 - 18 =
  // 115.5.
  const groove = Math.max(10, 0.055 * size);
  const radius = centre - groove - 0.06 * size;
  return { size, centre, groove, radius };
}

export type Dial = ReturnType<typeof dialOf>;

/** What has the colours of no phase. */
export type Brass = { body: Still; knob: Still; plain: SkPaint };

export const paintBrass = (dial: Dial, dark: boolean): Brass => ({
  body: paintStill([0, 0, dial.size, dial.size], (canvas) => paintBody(canvas, dial, dark)),
  knob: paintStill([-1.1 * dial.groove, -1.1 * dial.groove, 2.2 * dial.groove, 2.2 * dial.groove], (canvas) => {
    // paintKnob works in units of the groove, so the box around it runs from -1.1 to 1.1. Its
    // shadow reaches 0.16 + 0.9 = 1.06 downwards; a larger one needs a larger box.
    canvas.scale(dial.groove, dial.groove);
    paintKnob(canvas);
  }),
  plain: fill('#000000'),
});

export function freeBrass({ body, knob }: Brass) {
  'worklet';
  // The images hold native memory until they are disposed of. After this the same Brass must not
  // be given to drawBody or drawArc again.
  body.image.dispose();
  knob.image.dispose();
}

export type Enamel = ReturnType<typeof enamelOf>;

/** The paints of a phase: its light around the dial, and the enamel in the groove with a gloss outside and a shade inside. */
export function enamelOf({ centre, groove, radius }: Dial, phase: Phase, dark: boolean) {
  const { colors, glow } = PHASES[phase];
  // Three colours land at 0, 0.5 and 1. The first and last are alike in PHASES, so the sweep
  // closes at twelve o'clock without a seam.
  const colours = colors.map((colour, i): Stop => [i / 2, colour]);
  return {
    halo: around([centre, centre], centre, [
      [0, glow, 0],
      [0.62, glow, 0],
      [0.82, glow, dark ? 0.32 : 0.48], // light shows less on a light ground
      [1, glow, 0],
    ]),
    arc: stroke(sweep([centre, centre], colours, -90), groove),
    arcBox: oval(centre, centre, radius),
    gloss: line('#FFF4E2', groove * 0.13, 0.34),
    glossBox: oval(centre, centre, radius + groove * 0.25),
    shade: line('#3C1400', groove * 0.2, 0.16),
    shadeBox: oval(centre, centre, radius - groove * 0.34),
  };
}

/** `lit` goes from 0, at rest, to 1, running. */
export function drawBody(canvas: SkCanvas, { centre, groove, radius }: Dial, { body, plain }: Brass, { halo }: Enamel, lit: number) {
  'worklet';
  // The paint is changed in place, from 0.45 at rest to 0.8 running. The halo goes first, so that
  // the body covers its middle.
  halo.setAlphaf(0.45 + 0.35 * lit);
  canvas.drawCircle(centre, centre, radius + groove * (2.2 + 0.6 * lit), halo);
  drawStill(canvas, body, plain);
}

export function drawArc(canvas: SkCanvas, { centre, radius }: Dial, { knob, plain }: Brass, enamel: Enamel, progress: number) {
  'worklet';
  // Up to here nothing is drawn, not even the knob: in a phase of 25 minutes that is the first 3
  // seconds.
  if (progress <= 0.002) return;
  const turn = 359.9 * Math.min(1, progress);
  canvas.drawArc(enamel.arcBox, -90, turn, false, enamel.arc);
  canvas.drawArc(enamel.shadeBox, -90, turn, false, enamel.shade);
  canvas.drawArc(enamel.glossBox, -90, turn, false, enamel.gloss);
  // Angle 0 points to three o'clock, so a quarter turn is taken off to begin at twelve. Progress
  // 0.25 gives angle 0 and puts the knob at (centre + radius, centre).
  const angle = -Math.PI / 2 + 2 * Math.PI * progress;
  drawStamp(canvas, knob, centre + radius * Math.cos(angle), centre + radius * Math.sin(angle), 1, plain);
}

/** Everything that stands still: bezel, groove, inner face and marks. */
function paintBody(canvas: SkCanvas, dial: Dial, dark: boolean) {
  const { size, centre: c, groove: w, radius: r } = dial;
  const disc = (radius: number, paint: SkPaint) => canvas.drawCircle(c, c, radius, paint);
  const [fallX, fallY] = [0.02 * size, 0.035 * size];
  const shadow: Ink = dark ? '#000000' : '#3C2814';
  const fall = around([c + fallX, c + fallY], r + 1.15 * w, [
    [0, shadow, dark ? 0.55 : 0.28],
    [0.9, shadow, dark ? 0.4 : 0.18],
    [1, shadow, 0],
  ]);
  band(canvas, [c + fallX, c + fallY], r - w, r + 1.15 * w, fall);
  paintBezel(canvas, dial);

  const faces = dark ? ['#3A342E', '#2A2521', '#1D1916'] : ['#FFFDF8', '#F1E9DC', '#DCCFBC'];
  const inner = r - 1.2 * w;
  band(canvas, [c, c], inner - 2, r + 0.62 * w, around([c - 0.3 * r, c - 0.35 * r], 1.5 * r, evenly(faces)));
  paintGroove(canvas, dial, dark);

  // The plate's shadow has to come before the plate, which hides most of it. At size 300 it is
  // moved down by 2.4 and is 1.5 wider, so it shows 3.9 below the plate and stays hidden at the
  // top.
  band(canvas, [c, c + 0.008 * size], inner - 0.02 * size, inner + 1.5, dark ? fill('#000000', 0.35) : fill('#503719', 0.14));
  const below = around([c + 0.012 * size, c + 0.02 * size], inner + 0.025 * size, [
    [0.92, dark ? '#000000' : '#503719', dark ? 0.4 : 0.22],
    [1, '#503719', 0],
  ]);
  band(canvas, [c + 0.012 * size, c + 0.016 * size], inner - 0.03 * size, inner + 3, below);
  const plate = dark ? ['#3B3530', '#2A2521', '#1E1A17'] : ['#FFFFFF', '#F6F0E6', '#E7DDCD'];
  disc(inner, around([c - 0.3 * r, c - 0.35 * r], 1.3 * r, evenly(plate)));
  disc(inner, polish([c, c], dark ? 0.07 : 0.05));
  disc(inner - 0.5, dark ? bevel(c, inner, 1, ['#FFECCD', 0.32], ['#000000', 0.5]) : bevel(c, inner, 1, ['#FFFFFF', 1], ['#785A32', 0.3]));
  paintMarks(canvas, dial, dark);
}

const NOTCHES = 180;

/** Turned brass: its light comes in fans, as on any lathe work. */
function paintBezel(canvas: SkCanvas, { centre: c, groove: w, radius: r }: Dial) {
  const outer = r + 0.85 * w;
  const brass = across(
    [c - r, c - r],
    [c + r, c + r],
    [
      [0, '#F4E2B4'],
      [0.42, '#C9A465'],
      [0.78, '#8A6834'],
      [1, '#D9BB80'],
    ],
  );
  const under = r + 0.5 * w;
  band(canvas, [c, c], under, outer, brass);
  band(canvas, [c, c], under, outer, polish([c, c], 0.55));
  const notch = line('#462A0A', 0.7, 0.42);
  const glint = line('#FFF6D6', 0.5, 0.5);
  // Dark and light lines take turns, 2 degrees apart. The count must be even, or two dark ones
  // would meet where the circle closes.
  for (let i = 0; i < NOTCHES; i++) {
    ray(canvas, c, (2 * Math.PI * i) / NOTCHES, outer - 0.085 * w, outer, i % 2 ? glint : notch);
  }
  canvas.drawCircle(c, c, outer - 0.1 * w, bevel(c, outer, 0.8, ['#FFFAE4', 0.9], ['#462A0A', 0.5]));
  canvas.drawCircle(c, c, r + 0.63 * w, bevel(c, outer, 1.1, ['#3C2206', 0.75], ['#FFF0C8', 0.8]));
}

/** One wall throws a shadow from the upper left, the one across from it catches the light. */
function paintGroove(canvas: SkCanvas, { centre: c, groove: w, radius: r }: Dial, dark: boolean) {
  const disc = (radius: number, paint: SkPaint) => canvas.drawCircle(c, c, radius, paint);
  disc(r, dark ? line('#000000', w, 0.3) : line('#5A3C1E', w, 0.1));
  const deep: Side = dark ? ['#000000', 0.6] : ['#503214', 0.3];
  const bright: Side = dark ? ['#FFEBC8', 0.16] : ['#FFFFFF', 0.9];
  const none: Side = ['#000000', 0];
  // Five overlapping rings step inwards from the outer wall, from 0.48 to 0.3 of the groove's
  // width, and fade from full to a fifth of `deep`. `none` leaves the lower right clear; the inner
  // wall, in the next loop, is shaded on that side instead.
  for (let i = 0; i < 5; i++) disc(r + w * (0.48 - 0.045 * i), bevel(c, r, w * 0.05, [deep[0], deep[1] * (1 - i / 5)], none));
  for (let i = 0; i < 4; i++) disc(r - w * (0.48 - 0.045 * i), bevel(c, r, w * 0.05, none, [deep[0], deep[1] * (0.8 - i / 5)]));
  disc(r + w * 0.51, bevel(c, r, 0.8, deep, bright));
  disc(r - w * 0.51, bevel(c, r, 0.8, bright, deep));
}

/** Engraved: the lower lip of each mark is lit. */
function paintMarks(canvas: SkCanvas, { size, centre: c, groove, radius }: Dial, dark: boolean) {
  const marks = (width: number) => (dark ? line('#FFF0D2', width, 0.28) : line('#462D14', width, 0.3));
  const lip = dark ? line('#000000', 1, 0.35) : line('#FFFFFF', 1, 0.9);
  const [minor, major] = [marks(1.1), marks(2)];
  const outer = radius - 1.2 * groove - 0.02 * size;
  for (let i = 0; i < 60; i++) {
    const from = outer - (i % 5 ? 0.018 : 0.035) * size;
    canvas.save();
    // The lip is the same line moved down and to the right. The mark drawn after it covers the
    // rest and leaves just an edge.
    canvas.translate(0.7, 0.8);
    ray(canvas, c, (i * Math.PI) / 30, from, outer, lip);
    canvas.restore();
    ray(canvas, c, (i * Math.PI) / 30, from, outer, i % 5 ? minor : major);
  }
}

function ray(canvas: SkCanvas, c: number, angle: number, from: number, to: number, paint: SkPaint) {
  const [x, y] = [Math.cos(angle), Math.sin(angle)];
  canvas.drawLine(c + x * from, c + y * from, c + x * to, c + y * to, paint);
}

type Side = readonly [ink: Ink, opacity: number];

/** A thin ring with one colour towards the light, upper left, and another away from it. */
function bevel(centre: number, radius: number, width: number, [lit, strong]: Side, [away, dark]: Side) {
  // A diagonal meets the circle at 0.707 of the radius on each axis, so at 0.72 the gradient ends
  // just outside the ring and both sides get nearly their full strength.
  const reach = 0.72 * radius;
  const paint = across(
    [centre - reach, centre - reach],
    [centre + reach, centre + reach],
    [
      [0, lit, strong],
      [0.42, lit, 0.15 * strong],
      [0.58, away, 0.15 * dark],
      [1, away, dark],
    ],
  );
  paint.setStyle(PaintStyle.Stroke);
  paint.setStrokeWidth(width);
  return paint;
}

/** A domed brass knob around (0, 0). One unit is the width of the groove. */
function paintKnob(canvas: SkCanvas) {
  const r = 0.62;
  const shadow = around([0.09, 0.16], 0.9, [
    [0, '#281405', 0.5],
    [0.62, '#281405', 0.34],
    [1, '#281405', 0],
  ]);
  canvas.drawCircle(0.09, 0.16, 0.9, shadow);
  canvas.drawCircle(0, 0, r, across([-r, -r], [r, r], evenly(['#FBEFCB', '#E2C68C', '#8F6C36'])));
  canvas.drawCircle(0, 0, r, polish([0, 0], 0.35));
  canvas.drawCircle(0, 0, 0.43, across([-0.4, -0.4], [0.4, 0.4], evenly(['#A98446', '#E2C68C', '#FFF4D2'])));
  const dome = around([-0.13, -0.16], 0.6, [
    [0, '#FFF7DF'],
    [0.35, '#EBD3A0'],
    [1, '#B38E50'],
  ]);
  canvas.drawCircle(0, 0, 0.38, dome);
  canvas.drawCircle(0, 0, r, line('#5A3C14', 0.05, 0.45));
}
