/*
 * Works out where the glass goes in the room and paints the still pictures for it. `placeGlass`
 * turns the room's size into a `Place`, which `paintRoom` and `busyOn` read to get from the
 * glass's units to the room's points. The painters of single things know nothing of that place:
 * they draw around an origin of their own, in the box given to `paintStill`, whose last argument
 * sets the pixels for each unit. `paintGlass` has to keep to the layout in `GLASS`, because
 * `putShard` picks its points by the same numbers.
 */
import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, onto, oval, polygon } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintStill, SHARP, spreadLight } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { hash01 } from '@/kit/numbers/random';
import { drawStand } from '../../shared/rooms/tables';
import { drawWall } from '../../shared/rooms/walls';
import type { Busy, Room } from '../../shared/stage/room';
import { GLASS } from './mesh';
import { PLATE } from './world';

/**
 * The point (x, y) is where the glass's own (0, 0) lies, the middle of its foot. `press` and
 * `move` undo this mapping by subtracting it and dividing by `scale`, while `high` stays in the
 * glass's units.
 */
export type Place = {
  x: number;
  y: number;
  scale: number;
  /** How tall the glass may be. */
  high: number;
};

/** The glass stands on a round plate, in the lower part of the room. */
export function placeGlass({ width, bottom, top }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const free = bottom - top;
  // As `scale` is at most free / 560, free / scale is at least 560, and so `high` stays between
  // 560 - 216 = 344 and 456. A room 412 wide with 560 free gives scale 1 and height 344; a
  // narrower one leaves more height for the glass.
  const scale = Math.min(width / 412, free / 560, 1.6);
  const high = Math.min(456, free / scale - 216);
  // Leaves 120 units more below the foot than above the glass, for the plate and the hammer. With
  // 560 free at scale 1, y is top + (560 + 248) / 2 - 12 = top + 392, which is 48 above the glass
  // and 168 below its foot.
  return { x: width / 2, y: top + (free + (high - 96) * scale) / 2 - 12 * scale, scale, high };
}

export const MODES = {
  light: {
    wall: ['#8C9BD6', '#6F80C4', '#5566AC'],
    pane: '#E4EAFF',
    shine: 0.34,
    top: ['#D5DCFA', '#B4C0EE', '#8F9EDB'],
    rim: ['#7D8DD0', '#A3B1E8', '#6474B8'],
    shade: '#27306B',
    lit: 1,
  },
  dark: {
    wall: ['#3C487F', '#2A3363', '#1A2046'],
    pane: '#BFCBFF',
    shine: 0.09,
    top: ['#7480BC', '#58649F', '#3F4A80'],
    rim: ['#39437A', '#58649F', '#262E5C'],
    shade: '#0C1030',
    lit: 0.93,
  },
} as const;

function paintPlate(canvas: SkCanvas, dark: boolean) {
  const room = MODES[dark ? 'dark' : 'light'];
  const { x, y, wide, deep } = PLATE;
  drawStand(canvas, [x, y], [wide + 8, deep + 10], 30, room);
  // the room's window on the glaze
  canvas.save();
  canvas.translate(x - 92, y + 10);
  // Slants both window panes, so that their lower edges slide to the left. They are 40 wide and
  // start 46 apart, which leaves a bar of 6 between them.
  canvas.skew(-0.9, 0);
  for (const i of [0, 1]) canvas.drawRect({ x: 46 * i, y: -12, width: 40, height: 22 }, fill(room.pane, 0.9 * room.shine, 3));
  canvas.restore();
}

export function paintRoom({ width, height }: PlayArea, place: Place, dark: boolean) {
  const room = MODES[dark ? 'dark' : 'light'];
  const { shade } = room;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      // Wall and floor are drawn in the room's points, so `place` is worked in by hand here. The
      // canvas moves to the glass's units only afterwards, for the plate.
      spreadLight(canvas, width, height, 0.5, (small) => {
        const { x, y, scale, high } = place;
        drawWall(small, { width, height }, room, { x: x - 190 * scale, y: y - (high + 6) * scale, scale, rows: 3 });
        // the floor begins behind the plate
        const far = place.y - 34 * place.scale;
        // The shade starts from nothing at the far edge, so the floor has no hard line there. It
        // reaches 0.13 within the first 12 % of the way and then grows slowly to 0.34 at the
        // bottom.
        small.drawRect(
          { x: 0, y: far, width, height: height - far },
          across(
            [0, far],
            [0, height],
            [
              [0, shade, 0],
              [0.12, shade, 0.13],
              [1, shade, 0.34],
            ],
          ),
        );
      });
      // Moved first and scaled second: the other way round, the offset would be multiplied by the
      // scale too.
      canvas.translate(place.x, place.y);
      canvas.scale(place.scale, place.scale);
      paintPlate(canvas, dark);
    },
    Math.min(SHARP, 2),
  );
}

/** Grey stands for the glass's colour, from deep to white: a filter brings the colour in. */
export function paintGlass() {
  const { wide, high, all } = GLASS;
  return paintStill(
    [0, 0, all, high],
    (canvas) => {
      // The picture is 4 wider than `GLASS.wide`, so its edge at 504 lies beyond the last column
      // that `putShard` picks for a face, 496.
      const whole = { x: 0, y: 0, width: wide + 4, height: high };
      canvas.drawRect(
        whole,
        across(
          [0, 0],
          [wide * 0.5, high],
          [
            [0, '#666666', 0.74],
            [0.5, '#3C3C3C', 0.66],
            [0.82, '#5C5C5C', 0.66],
            [1, '#A8A8A8', 0.72],
          ],
        ),
      );
      // the sky in the window, behind the one who looks
      const band = (x: number, width: number, opacity: number, blur: number) =>
        canvas.drawPath(
          polygon([
            [x, -20],
            [x + width, -20],
            [x + width - 300, high + 20],
            [x - 300, high + 20],
          ]),
          fill('#FFFFFF', opacity, blur),
        );
      band(250, 96, 0.25, 5);
      band(366, 26, 0.2, 3);
      band(520, 150, 0.14, 8);
      band(40, 60, 0.12, 8);
      for (let i = 0; i < 46; i++)
        canvas.drawCircle(hash01(i) * wide, hash01(i + 70) * high, 0.5 + 0.9 * hash01(i + 9), fill('#FFFFFF', 0.3));
      // Dark at the top and white at the bottom, because `putShard` turns an edge's light from 0
      // to 1 into a height from 20 to 480. Half light gives 250, near the middle grey.
      const ramp = across(
        [0, 0],
        [0, high],
        [
          [0, '#0A0A0A', 0.92],
          [0.3, '#333333', 0.86],
          [0.55, '#8A8A8A', 0.8],
          [0.8, '#E4E4E4', 0.95],
          [1, '#FFFFFF', 1],
        ],
      );
      // Replaces what is below instead of mixing with it. The ramp is partly clear, and both the
      // picture's last point and the slanting bands reach under it, so they would show through
      // otherwise.
      ramp.setBlendMode(BlendMode.Src);
      canvas.drawRect({ x: wide + 3, y: 0, width: all - wide - 3, height: high }, ramp);
    },
    1,
  );
}

/** Molten glass in a disc of radius 1, 128 pixels from its middle to its edge. */
export function paintMolten() {
  return paintStill(
    [-1, -1, 2, 2],
    (canvas) => {
      // The middle of the glow is 0.22 off the disc's own, so the farthest edge is 1.22 away and
      // still within the radius of 1.24. The paint fills the whole square, corners included.
      canvas.drawPaint(
        around([0.08, 0.2], 1.24, [
          [0, '#FFF8D2'],
          [0.3, '#FFDF7C'],
          [0.62, '#FFA53A'],
          [0.84, '#F56B20'],
          [1, '#C23A12'],
        ]),
      );
      canvas.drawOval(oval(-0.4, -0.5, 0.26, 0.13), onto(fill('#FFFFFF', 0.6, 0.08)));
    },
    128,
  );
}

/** What a blow leaves on glass that holds: a crushed spot with short cracks, 40 points to each side. */
export function paintMark() {
  return paintStill(
    [-40, -40, 80, 80],
    (canvas) => {
      canvas.drawCircle(0, 0, 15, fill('#FFFFFF', 0.3, 5));
      for (let i = 0; i < 13; i++) {
        // Each crack starts within the first 0.6 of its own thirteenth of the circle, as long as
        // `hash01` stays between 0 and 1. So neighbours keep at least 0.4 of a thirteenth, about
        // 11 degrees, apart.
        const turn = ((i + 0.6 * hash01(i)) / 13) * 2 * Math.PI;
        // At most 12 + 25 = 37 long, which keeps the tips inside the 40 points on each side. The
        // added 30, 60 and 90 give length, bend and ring inputs that never coincide.
        const far = 12 + 25 * hash01(i + 30);
        const bend = turn + 0.3 * (hash01(i + 60) - 0.5);
        const middle = [0.5 * far * Math.cos(turn), 0.5 * far * Math.sin(turn)] as const;
        const end = [far * Math.cos(bend), far * Math.sin(bend)] as const;
        // A dark copy, shifted down and to the right, goes below the white crack and makes it look
        // cut in. It has to come before its white line.
        canvas.drawPath(
          polygon(
            [
              [1, 1],
              [middle[0] + 1, middle[1] + 1],
              [end[0] + 0.6, end[1] + 0.6],
            ],
            false,
          ),
          line('#1F4A5A', 0.9, 0.4),
        );
        canvas.drawPath(polygon([[0, 0], middle, end], false), line('#FFFFFF', 1.1, 0.9));
        // Each piece of the ring has a radius of its own, from 8 to 12, so the pieces do not join
        // into a smooth circle.
        const next = ((i + 1.2) / 13) * 2 * Math.PI;
        const ring = 8 + 4 * hash01(i + 90);
        canvas.drawLine(
          ring * Math.cos(turn),
          ring * Math.sin(turn),
          ring * Math.cos(next),
          ring * Math.sin(next),
          line('#FFFFFF', 0.8, 0.7),
        );
      }
      canvas.drawCircle(0, 0, 4, fill('#FFFFFF', 0.95, 1));
    },
    3,
  );
}

/** A hammer, its head around 0, 0, its handle down. */
export function paintHammer() {
  return paintStill(
    [-52, -34, 104, 262],
    (canvas) => {
      const wood = across([-9, 0], [10, 0], evenly(['#F0B768', '#D88F3F', '#B56E2B', '#84491B']));
      // Begins at y = 10, behind the head, which reaches down to 22 and is drawn later. That hides
      // the joint, so the handle must stay first.
      const handle = Skia.PathBuilder.Make()
        .moveTo(-7, 10)
        .lineTo(7, 10)
        .cubicTo(6, 70, 8, 110, 10, 160)
        .cubicTo(11, 190, 11, 206, 9, 214)
        .cubicTo(4, 222, -4, 222, -9, 214)
        .cubicTo(-11, 206, -11, 190, -10, 160)
        .cubicTo(-8, 110, -6, 70, -7, 10)
        .close()
        .detach();
      canvas.drawPath(handle, wood);
      for (let i = 0; i < 9; i++) {
        const x = -7 + 1.7 * i;
        // Grain starts between 30 and 120 and runs for 50 to 100, so it ends by 220. The upper end
        // is drawn in to 0.8 of x because the handle is narrower there.
        const y = 30 + 90 * hash01(i);
        canvas.drawLine(x * 0.8, y, x, y + 50 + 50 * hash01(i + 20), line('#7A4316', 0.7, 0.32));
      }
      // The head's shadow on the wood: its first 4 points vanish behind the head, and the rest
      // fades out by 31.
      canvas.drawRect(
        { x: -8, y: 18, width: 16, height: 13 },
        across(
          [0, 18],
          [0, 31],
          [
            [0, '#3A1D08', 0.6],
            [1, '#3A1D08', 0],
          ],
        ),
      );
      const steel = across(
        [0, -22],
        [0, 22],
        [
          [0, '#C9CFDA'],
          [0.16, '#FFFFFF'],
          [0.3, '#E3E7EF'],
          [0.52, '#A2A9B8'],
          [0.8, '#666E82'],
          [0.92, '#596076'],
          [1, '#8C94AC'],
        ],
      );
      canvas.drawRRect({ rect: { x: -42, y: -22, width: 84, height: 44 }, rx: 7, ry: 20 }, steel);
      canvas.drawRect({ x: -24, y: -21, width: 3, height: 42 }, fill('#4A5268', 0.35, 1));
      canvas.drawRect({ x: 21, y: -21, width: 3, height: 42 }, fill('#4A5268', 0.35, 1));
      canvas.drawRect({ x: -21, y: -21, width: 2, height: 30 }, fill('#FFFFFF', 0.5, 0.8));
      // the face that strikes
      canvas.drawOval(oval(-38, 0, 7.5, 20), across([-44, -20], [-30, 20], evenly(['#FFFFFF', '#D5DAE5', '#8F97AA'])));
      canvas.drawOval(oval(-38, 0, 7.5, 20), line('#FFFFFF', 0.8, 0.7));
    },
    2,
  );
}

/**
 * Painted at radius 1 and only 80 pixels wide, so its size has to come from the scale at which it
 * is drawn.
 */
export const softShade = (dark: boolean) =>
  paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, softLight(MODES[dark ? 'dark' : 'light'].shade)), 40);

/** Old air in thick glass: a bubble of radius 1. */
export const paintAir = () =>
  paintStill(
    [-1.2, -1.2, 2.4, 2.4],
    (canvas) => {
      // Nearly clear inside with a bright rim. Because the gradient's middle sits low and to the
      // right, the rim is fainter on that side: there the edge is only 0.82 away and gets about
      // 0.33 instead of 0.75.
      canvas.drawCircle(
        0,
        0,
        1,
        around([0.1, 0.15], 1.1, [
          [0, '#F2FFF6', 0.1],
          [0.7, '#E4FFEF', 0.22],
          [0.92, '#FFFFFF', 0.75],
          [1, '#FFFFFF', 0.3],
        ]),
      );
      canvas.drawOval(oval(-0.42, -0.45, 0.22, 0.14), fill('#FFFFFF', 0.95, 0.03));
      canvas.drawOval(oval(0.4, 0.48, 0.2, 0.08), fill('#FFFFFF', 0.5, 0.05));
    },
    56,
  );

/** A housefly from above, her head up, and her wings apart from her. */
export const paintFly = () => ({
  fly: paintStill(
    [-10, -10, 20, 20],
    (canvas) => {
      // Legs, mirrored by `side`: where each leaves the body, how far it reaches, and where its
      // foot is. The first on the right goes from (1.6, -2) over a knee at (4.2, -4.8) to (6, -6).
      // The body comes after and covers their roots.
      for (const side of [-1, 1]) {
        for (const [y, reach, low] of [
          [-2, 6, -6],
          [0, 7, 1],
          [2, 6, 7],
        ]) {
          canvas.drawPath(
            polygon(
              [
                [side * 1.6, y],
                [side * reach * 0.7, (y + low) / 2 - 0.8],
                [side * reach, low],
              ],
              false,
            ),
            line('#20243A', 0.6),
          );
        }
      }
      canvas.drawOval(oval(0, 3.2, 2.7, 4.2), across([-2, 0], [3, 6], evenly(['#6C7698', '#333A58', '#1B2038'])));
      canvas.drawCircle(0, -1.2, 2.6, across([-2, -3], [3, 2], evenly(['#7D88AC', '#3A4264', '#20253E'])));
      canvas.drawOval(oval(0, -4.4, 2.3, 1.6), fill('#262B44'));
      for (const side of [-1, 1]) canvas.drawOval(oval(side * 1.5, -4.6, 1, 1.2), fill('#B4574A'));
      canvas.drawOval(oval(-0.9, -2, 0.7, 0.5), fill('#FFFFFF', 0.6, 0.3));
    },
    5,
  ),
  wings: paintStill(
    [-10, -10, 20, 20],
    (canvas) => {
      for (const side of [-1, 1]) {
        canvas.save();
        // Turns each wing around a point near the shoulders, so the tips spread outwards. Without
        // the restore, the second wing would be turned on top of the first.
        canvas.rotate(side * -24, 0, -1);
        canvas.drawOval(oval(side * 1.6, 4.4, 2, 5.2), fill('#EAF0FF', 0.55));
        canvas.drawOval(oval(side * 1.6, 4.4, 2, 5.2), line('#8D97BC', 0.35, 0.8));
        canvas.drawLine(side * 1.2, 0, side * 1.9, 8.6, line('#8D97BC', 0.3, 0.7));
        canvas.restore();
      }
    },
    5,
  ),
});

/** All around the glass, down to the hammer at its place. */
export const busyOn = ({ y, scale, high }: Place): Busy => ({ top: y - high * scale, bottom: y + (PLATE.y + 118) * scale });
