import { ClipOp, type SkCanvas, Skia, type SkRRect } from '@shopify/react-native-skia';
import { across, around, fill, line } from '@/kit/canvas/brush';
import { drawWindowLight } from '@/kit/canvas/windowLight';
import type { TablePlace } from './places';

const INKS = {
  light: { far: '#9AD0CE', near: '#6DB0B0', plate: ['#3F9C9D', '#2F8688', '#257476'], lip: '#8FDAD6', deep: '#123F44', shine: 1 },
  dark: { far: '#1F3638', near: '#152628', plate: ['#22575A', '#1A474A', '#13383B'], lip: '#4E9698', deep: '#030B0D', shine: 0.4 },
};

const rounded = ({ left, right, far, near, corner }: TablePlace, grow: number, down = 0): SkRRect =>
  Skia.RRectXY(Skia.XYWHRect(left - grow, far - grow + down, right - left + 2 * grow, near - far + 2 * grow), corner + grow, corner + grow);

/** A large glazed plate: dominoes stand on it, and the window lies in its glaze. */
export function paintRoom(canvas: SkCanvas, place: TablePlace, dark: boolean) {
  const { width, height, far, near } = place;
  const { far: back, near: front, plate, lip, deep, shine } = INKS[dark ? 'dark' : 'light'];
  canvas.drawPaint(
    across(
      [0, 0],
      [0.2 * width, height],
      [
        [0, back],
        [1, front],
      ],
    ),
  );
  canvas.drawRRect(rounded(place, 2, 22), fill(deep, 0.42, 16));
  canvas.drawRRect(rounded(place, 1, 9), fill(deep, 0.5, 4));
  // its thick edge, then the face
  canvas.drawRRect(
    rounded(place, 0, 8),
    across(
      [0, near - 40],
      [0, near + 8],
      [
        [0, plate[1]],
        [0.6, plate[1]],
        [0.8, lip],
        [1, plate[2]],
      ],
    ),
  );
  const face = rounded(place, 0);
  canvas.drawRRect(
    face,
    across(
      [0, far],
      [0.4 * width, near],
      [
        [0, plate[0]],
        [0.5, plate[1]],
        [1, plate[2]],
      ],
    ),
  );
  canvas.save();
  canvas.clipRRect(face, ClipOp.Intersect, true);
  canvas.drawPaint(
    around([0.2 * width, far + 0.1 * (near - far)], 0.9 * width, [
      [0, lip, 0.42 * shine],
      [1, lip, 0],
    ]),
  );
  drawWindowLight(canvas, { width, height }, 0.2, '#E9FFFB', 0.13 * shine);
  canvas.drawRRect(rounded(place, -3), line(deep, 7, 0.16, 5));
  canvas.drawRRect(rounded(place, -2.5, 0.8), line(lip, 2.2, 0.75 * shine, 1));
  canvas.restore();
}
