import { BlendMode, type SkCanvas } from '@shopify/react-native-skia';
import { across, around, fill, line, polygon, type Stop } from '@/kit/canvas/brush';
import { rng } from '@/kit/numbers/random';
import { PAINTED, ROOM } from '@/mini-apps/sleep/cozy-window/pictures';
import { box, rounded } from './sheet';
import { byLamp } from './surfaces';

const { W, wx, ww, sillY, midX } = PAINTED;

/** Where the wall ends, below the radiator, and where the floor begins. */
const BOARD = sillY + 246;
const FLOOR = BOARD + 22;

/** The sill keeps the lamp's light from the wall and the radiator. A tall phone shows the floor as well, with a rug. */
export function paintBelow(canvas: SkCanvas, lampOn: boolean) {
  const shadow: Stop[] = [
    [0, '#0B0604', 0],
    [0.04, '#0B0604', 0.1],
    [0.2, '#0B0604', 0.72],
    [0.5, '#0B0604', 0.36],
    [1, '#0B0604', 0.14],
  ];
  canvas.drawRect(box(0, sillY, W, BOARD - sillY), across([0, sillY + 8], [0, sillY + 190], shadow));
  canvas.drawRect(box(wx - 18, sillY + 33, ww + 36, 14), fill('#0B0604', 0.7, 8));

  paintPlanks(canvas, lampOn);
  paintRug(canvas, lampOn);

  const [top, face, groove] = lampOn ? ['#5A4234', '#4A3529', '#2A1C15'] : ['#2C2A30', '#242228', '#151318'];
  const board: Stop[] = [
    [0, top],
    [0.12, face],
    [0.2, groove],
    [0.3, face],
    [1, groove],
  ];
  canvas.drawRect(box(0, BOARD - 5, W, 6), fill('#050302', 0.4, 3));
  canvas.drawRect(box(0, BOARD, W, FLOOR - BOARD), across([0, BOARD], [0, FLOOR], board));
  paintRadiator(canvas, lampOn);
}

/** Boards that run towards the wall, seen from above. */
function paintPlanks(canvas: SkCanvas, lampOn: boolean) {
  const deep = ROOM.height - FLOOR;
  canvas.drawRect(box(0, FLOOR, W, deep), byLamp('walnut', lampOn, { scale: 0.4, colour: [1.7, 1.35, 1.1], bumpiness: 0.6 }));
  const spread = 1.9;
  for (let i = -12; i <= 12; i++) {
    const x = midX + i * 30;
    canvas.drawLine(x, FLOOR, midX + i * 30 * spread, ROOM.height, line('#080403', 1.3, 0.6));
    canvas.drawLine(x + 1.2, FLOOR, midX + (i * 30 + 1.2) * spread, ROOM.height, line(lampOn ? '#C08A5A' : '#7E84A0', 0.5, 0.12));
  }
  const shade: Stop[] = [
    [0, '#050302', 0.78],
    [0.25, '#050302', 0.3],
    [1, '#050302', 0.2],
  ];
  canvas.drawRect(box(0, FLOOR, W, deep), across([0, FLOOR], [0, ROOM.height], shade));
}

/** A woven rug. Its colours are those of the mug and the books. */
function paintRug(canvas: SkCanvas, lampOn: boolean) {
  const [top, reach, lean] = [FLOOR + 26, 138, 0.5];
  const half = (y: number) => reach + (y - top) * lean;
  const bottom = ROOM.height + 4;
  canvas.drawPath(
    polygon([
      [midX - half(top) - 2, top],
      [midX + half(top) + 2, top],
      [midX + half(bottom) + 3, bottom],
      [midX - half(bottom) - 3, bottom],
    ]),
    fill('#030201', 0.7, 4),
  );
  const rand = rng(8);
  const stripes = ['#8E4A3C', '#D9C3A0', '#8E4A3C', '#8E4A3C', '#44586E', '#D9C3A0', '#44586E', '#8E4A3C', '#8E4A3C', '#B9834E', '#8E4A3C'];
  // Row by row, as it was woven, the rows a little wider towards the eye.
  for (let y = top, row = 0; y < bottom; row++) {
    const deep = 1.5 + (y - top) * 0.008;
    const ink = stripes[Math.floor(row / 5) % stripes.length];
    const wide = half(y);
    canvas.drawRect(box(midX - wide, y, 2 * wide, deep + 0.3), fill(ink));
    for (let x = midX - wide + (row % 2) * 1.5; x < midX + wide; x += 3)
      canvas.drawLine(
        x,
        y + 0.3 * deep,
        x + 1.4,
        y + 0.3 * deep,
        line(rand() < 0.5 ? '#FFFFFF' : '#000000', 0.5 * deep, 0.1 * rand() + 0.04),
      );
    canvas.drawRect(box(midX - wide, y + deep - 0.4, 2 * wide, 0.5), fill('#000000', 0.28));
    y += deep;
  }
  for (let x = -reach; x <= reach; x += 3.4)
    canvas.drawLine(midX + x, top, midX + x * 0.985 + rand() - 0.5, top - 5, line('#D9C3A0', 0.9, 0.8));
  const dusk: Stop[] = [
    [0, lampOn ? '#4A352C' : '#26262E'],
    [1, lampOn ? '#6E5242' : '#34343E'],
  ];
  canvas.drawPath(
    polygon([
      [midX - half(top) - 1, top - 6],
      [midX + half(top) + 1, top - 6],
      [midX + half(bottom) + 1, bottom],
      [midX - half(bottom) - 1, bottom],
    ]),
    across([0, top - 6], [0, bottom], dusk, BlendMode.Modulate),
  );
}

const TOP = sillY + 64;
const HIGH = 150;

function paintRadiator(canvas: SkCanvas, lampOn: boolean) {
  const wide = 0.7 * ww;
  const left = midX - wide / 2;
  const fins = Math.round(wide / 19);
  const pitch = wide / fins;
  const whole = box(left - 6, TOP - 2, wide + 24, HIGH + 4);
  canvas.drawRRect(rounded(left + 6, TOP + 8, wide, HIGH, 8), fill('#050302', 0.6, 8));
  canvas.saveLayer(undefined, whole);
  for (let i = 0; i < fins; i++) paintFin(canvas, left + i * pitch, pitch);
  for (const y of [TOP + 12, TOP + HIGH - 16]) {
    const pipe: Stop[] = [
      [0, '#8C8170'],
      [1, '#3E382F'],
    ];
    canvas.drawRect(box(left - 4, y, wide + 8, 4), across([0, y], [0, y + 4], pipe));
  }
  const brass: Stop[] = [
    [0, '#F0D9A4'],
    [0.4, '#C9A86A'],
    [1, '#5E4520'],
  ];
  canvas.drawCircle(left + wide + 10, TOP + HIGH - 14, 6, around([left + wide + 8.5, TOP + HIGH - 16], 8, brass));
  // The higher, the more of the sill's shadow lies on it.
  const shade: Stop[] = lampOn
    ? [
        [0, '#2E2420'],
        [0.3, '#6B564B'],
        [1, '#8A6F60'],
      ]
    : [
        [0, '#1B1A1F'],
        [1, '#3A3940'],
      ];
  canvas.drawRect(whole, across([0, TOP], [0, TOP + HIGH], shade, BlendMode.Modulate));
  canvas.restore();
}

function paintFin(canvas: SkCanvas, x: number, pitch: number) {
  const metal: Stop[] = [
    [0, '#4F483F'],
    [0.18, '#B9AE9E'],
    [0.42, '#E8DFD0'],
    [0.62, '#A49886'],
    [1, '#453E36'],
  ];
  canvas.drawRRect(rounded(x + 1, TOP, pitch - 2, HIGH, pitch / 2), across([x, 0], [x + pitch, 0], metal));
  const [from, to] = [x + 0.36 * pitch, x + 0.64 * pitch];
  const hollow: Stop[] = [
    [0, '#2A241E', 0.5],
    [1, '#FFFFFF', 0.1],
  ];
  canvas.drawRRect(rounded(from, TOP + 12, to - from, HIGH - 24, 0.14 * pitch), across([from, 0], [to, 0], hollow));
}
