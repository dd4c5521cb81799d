import type { SkCanvas } from '@shopify/react-native-skia';
import { across, fill, inside, line, type Point, shape, stroke } from '@/kit/canvas/brush';

const LOOKS = {
  dark: {
    sleeve: ['#B8694F', '#F0A17C', '#FFD2B4'],
    skin: ['#C57F62', '#FFC2A3', '#FFEBD9'],
    fold: ['#78321E', 0.4],
    glow: ['#FFC2A3', 0.5],
  },
  light: {
    sleeve: ['#C66B45', '#EE9568', '#FFCBAA'],
    skin: ['#B0603E', '#EBA27C', '#FFD2B6'],
    fold: ['#8E4225', 0.34],
    glow: ['#FFFFFF', 0.55],
  },
} as const;

const SLEEVE = shape('M-1,-0.52 L4,-0.52 C6.5,-0.55 8.5,-0.5 10.1,-0.46 L10.2,-0.3 L10.2,0.32 L10.1,0.48 C8,0.5 6,0.56 4,0.52 L-1,0.5 Z');
const WRIST = shape(
  'M9.6,-0.36 C10.6,-0.36 11.2,-0.3 11.6,-0.3 C12.1,-0.34 12.5,-0.44 12.9,-0.4 L13,0.4 C12.4,0.5 12,0.4 11.5,0.3 C11,0.26 10.4,0.32 9.6,0.36 Z',
);
/** From the back to the front: the little finger is the farthest. */
const FINGERS = [
  'M12.7,0.22 C13.2,0.3 13.5,0.42 13.76,0.6',
  'M12.7,0.06 C13.3,0.1 13.7,0.26 14,0.46',
  'M12.7,-0.1 C13.3,-0.1 13.8,0.06 14.12,0.28',
  'M12.7,-0.24 C13.2,-0.28 13.7,-0.14 14,0.06',
].map((finger) => shape(finger));
const THUMB = shape(
  'M11.3,0.1 C11.7,0.42 12.1,0.7 12.62,0.93 C12.86,1.04 13.02,1.04 13.08,0.94 C13.14,0.82 13,0.74 12.84,0.64 C12.66,0.52 12.6,0.38 12.62,0.16 Z',
);
const THUMB_EDGE = shape('M13.06,0.98 C13.12,0.82 13,0.74 12.84,0.64 C12.66,0.52 12.56,0.36 12.3,0.1');
const FOLDS = [
  'M9.9,-0.6 L9.84,0.6',
  'M8.6,-0.6 C8.4,-0.2 8.1,0 7.5,0.06',
  'M7.2,0.6 C7,0.3 6.6,0.1 6,0.02',
  'M5.6,-0.6 C5.3,-0.2 4.9,-0.06 4.3,-0.04',
  'M3.6,0.6 C3.4,0.3 3,0.2 2.5,0.18',
].map((fold) => shape(fold));

const rounded = ([shade, middle, light]: readonly string[], from = -0.6, to = 0.6) => {
  const ends: [Point, Point] = [
    [0, from],
    [0, to],
  ];
  return across(...ends, [
    [0, shade],
    [0.5, middle],
    [1, light],
  ]);
};

/** A straight arm, measured in its own thickness: x from the shoulder to the fingertips, y towards the light. */
export function drawArm(canvas: SkCanvas, mode: 'dark' | 'light') {
  const { sleeve, skin, fold, glow } = LOOKS[mode];
  for (const part of [SLEEVE, WRIST, THUMB]) canvas.drawPath(part, fill(glow[0], glow[1], 0.3));
  for (const finger of FINGERS) canvas.drawPath(finger, line(glow[0], 0.3, glow[1], 0.3));

  for (const finger of FINGERS) {
    canvas.drawPath(finger, line(skin[0], 0.34, 0.6));
    canvas.drawPath(finger, stroke(rounded(skin, -0.7, 0.5), 0.29));
  }
  canvas.drawPath(WRIST, rounded(skin, -0.5, 0.45));
  canvas.drawPath(THUMB, rounded([skin[1], skin[1], skin[2]], -0.3, 0.95));
  canvas.drawPath(THUMB_EDGE, line(skin[0], 0.045, 0.7));

  canvas.drawPath(SLEEVE, rounded(sleeve));
  inside(canvas, SLEEVE, () => {
    for (const crease of FOLDS) canvas.drawPath(crease, line(fold[0], 0.16, fold[1], 0.09));
  });
}
