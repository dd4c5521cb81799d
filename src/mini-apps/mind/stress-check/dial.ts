/*
 * Paints a half-round gauge with Skia. `newGaugeArt` records the face and the hub as pictures and
 * builds the needle around the origin. `drawGauge`, a worklet, then replays the pictures and only
 * has to turn the needle to its value. Scores run clockwise from 180 degrees at the left to 360 at
 * the right, and the face and the needle must use the same mapping.
 */
import { type SkCanvas, Skia, type SkPaint, type SkPath, type SkPicture } from '@shopify/react-native-skia';
import { across, around, fill, line, oval } from '@/kit/canvas/brush';
import { record } from '@/kit/canvas/still';
import type { Theme } from '@/kit/look/theme';
import { BANDS, type Band, bandOf, MAX } from './scale';

const LEFT = 180;
/** Degrees between a band and where its neighbour begins. */
const GAP = 1.6;

type Place = { size: number; s: number; R: number; x: number; y: number };

/** Where the dial lies on a canvas `size` wide. `s` is the width of its bands. */
function dialOf(size: number): Place {
  // A size of 300 gives bands 22.5 wide, a radius of 127.5 and a centre at 154.5. The radius runs
  // to the middle of a band, which leaves a whole `s` outside it for the outer half and the halo.
  const s = 0.075 * size;
  return { size, s, R: size / 2 - s, x: size / 2, y: size / 2 + 0.2 * s };
}

/**
 * Leaves 1.2 * `s` below the centre, enough for the hub's shadow, which reaches down 1.11 * `s`.
 * The 0.075 must match the one in `dialOf`.
 */
export const dialHeight = (size: number) => size / 2 + 1.4 * 0.075 * size;

export type GaugeArt = Place & {
  face: SkPicture;
  hub: SkPicture;
  needle: SkPath;
  shine: SkPath;
  shadow: SkPaint;
  metal: SkPaint;
  light: SkPaint;
};

const triangle = (...[x0, y0, x1, y1, x2, y2]: number[]) =>
  Skia.PathBuilder.Make().moveTo(x0, y0).lineTo(x1, y1).lineTo(x2, y2).close().detach();

/**
 * The needle points along the x axis from the origin, so moving to the centre and rotating is
 * enough to place it, and the shine covers one half of it lengthwise. The hub takes the colour of
 * the final score's band, so it does not change while the needle moves.
 */
export function newGaugeArt(size: number, score: number, theme: Theme): GaugeArt {
  const place = dialOf(size);
  const { s, R } = place;
  const dark = theme.mode === 'dark';
  return {
    ...place,
    face: record((canvas) => paintFace(canvas, place, theme)),
    hub: record((canvas) => paintHub(canvas, place, bandOf(score), dark)),
    needle: triangle(0, -0.32 * s, 0.82 * R, 0, 0, 0.32 * s),
    shine: triangle(0, -0.32 * s, 0.82 * R, 0, 0, 0),
    shadow: fill('#140E08', 0.22),
    metal: fill(dark ? '#F4F1EA' : '#2A2420'),
    light: fill(dark ? '#A79C8A' : '#FFF3E0', dark ? 0.4 : 0.2),
  };
}

/**
 * 0 gives 180, 20 gives 270, which is straight up, and 40 gives 360.
 */
const angleOf = (score: number) => LEFT + (180 * score) / MAX;

function paintFace(canvas: SkCanvas, { s, R, x, y }: Place, { mode, textDim, textFaint }: Theme) {
  const [ground, strength] = mode === 'dark' ? (['#FFFFFF', 0.04] as const) : (['#3C2D14', 0.05] as const);
  const disc = across(
    [0, y - 0.5 * s],
    [0, y + 1.1 * s], // where the canvas ends
    [
      [0, ground, strength],
      [1, ground, 0],
    ],
  );
  canvas.drawCircle(x, y, R + 0.9 * s, disc);
  // The round tips, not the arcs inside them, end at the gaps.
  const tip = ((s / 2 / R) * 180) / Math.PI;
  BANDS.forEach(({ color, from, to }, i) => {
    // Bands part half a score beyond their ends: the first two at 13.5, which is 240.75 degrees.
    // Each draws back from there by GAP and its tip, about 5 degrees. The two outer ends stay at
    // 180 and 360.
    const start = i === 0 ? LEFT : angleOf(from - 0.5) + GAP + tip;
    const end = i === BANDS.length - 1 ? 2 * LEFT : angleOf(to + 0.5) - GAP - tip;
    const arc = (radius: number, paint: SkPaint) => canvas.drawArc(oval(x, y, radius), start, end - start, false, paint);
    arc(R, line(color, 1.7 * s, 0.18));
    arc(R, line(color, s));
    // Glazed like a bead: light along the outer edge, depth along the inner one.
    arc(R - 0.24 * s, line('#3A2410', 0.42 * s, 0.08));
    arc(R + 0.22 * s, line('#FFFFFF', 0.36 * s, 0.16));
    arc(R + 0.27 * s, line('#FFFFFF', 0.09 * s, 0.3));
  });
  // A tick for every second score, longer and stronger at 0, 10, 20, 30 and 40.
  for (let score = 0; score <= MAX; score += 2) {
    const major = score % 10 === 0;
    const turn = (angleOf(score) * Math.PI) / 180;
    // The inner edge of the halo, which is 1.7 * `s` wide around the radius.
    const outer = R - 0.85 * s;
    const inner = outer - (major ? 0.55 : 0.3) * s;
    const paint = major ? line(textDim, 2) : line(textFaint, 1.2);
    canvas.drawLine(x + Math.cos(turn) * inner, y + Math.sin(turn) * inner, x + Math.cos(turn) * outer, y + Math.sin(turn) * outer, paint);
  }
}

function paintHub(canvas: SkCanvas, { s, x, y }: Place, final: Band, dark: boolean) {
  const [below, lower] = [x + 0.08 * s, y + 0.16 * s];
  const shadow = around([below, lower], 0.95 * s, [
    [0, '#140E08', 0.34],
    [0.66, '#140E08', 0.26],
    [1, '#140E08', 0],
  ]);
  const metal = around([x - 0.25 * s, y - 0.25 * s], 0.9 * s, [
    [0, dark ? '#FFFFFF' : '#5A5048'],
    [1, dark ? '#CFC8BA' : '#1E1A16'],
  ]);
  // Painted from the bottom up: shadow, metal, rim, then the coloured bead with its outline and
  // glint.
  canvas.drawCircle(below, lower, 0.95 * s, shadow);
  canvas.drawCircle(x, y, 0.7 * s, metal);
  canvas.drawCircle(x, y, 0.67 * s, line('#FFFFFF', 0.05 * s, dark ? 0.5 : 0.14));
  canvas.drawCircle(x, y, 0.32 * s, fill(final.color));
  canvas.drawCircle(x, y, 0.32 * s, line('#1E140A', 0.06 * s, 0.22));
  canvas.drawCircle(x - 0.1 * s, y - 0.11 * s, 0.09 * s, fill('#FFFFFF', 0.5));
}

/** The dial while its needle stands at `value`. */
export function drawGauge(canvas: SkCanvas, art: GaugeArt, value: number) {
  'worklet';
  canvas.drawPicture(art.face);
  canvas.save();
  canvas.translate(art.x, art.y);
  // A value above MAX holds the needle at the right end.
  canvas.rotate(LEFT + (180 * Math.min(MAX, value)) / MAX, 0, 0);
  // Keeps the small offset to the shadow, so the needle itself still turns about the centre.
  canvas.save();
  canvas.translate(1.5, 2.5);
  canvas.drawPath(art.needle, art.shadow);
  canvas.restore();
  canvas.drawPath(art.needle, art.metal);
  canvas.drawPath(art.shine, art.light);
  canvas.restore();
  // Comes last to cover the root of the needle.
  canvas.drawPicture(art.hub);
}
