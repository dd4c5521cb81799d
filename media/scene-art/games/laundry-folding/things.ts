import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, mottle, shape } from '@/kit/canvas/brush';
import { looped } from './terry';

const HEAP: readonly (readonly [form: string, lit: string])[] = [
  ['M-44 -50 C-50 -92 -18 -106 0 -94 C20 -108 52 -92 45 -50Z', '#F6EEDD'],
  ['M2 -50 C-6 -74 6 -90 18 -85 C32 -94 48 -80 46 -50Z', '#9CC0E0'],
  ['M-46 -50 C-50 -80 -38 -90 -26 -83 C-18 -93 -3 -87 -1 -74 C5 -70 5 -60 3 -50Z', '#F08C9C'],
];

/** What still waits. It sinks into the basket as that gets empty. */
export function heap(canvas: SkCanvas) {
  for (const [form, lit] of HEAP) {
    const cloth = shape(form);
    canvas.drawPath(cloth, fill('#3A1E3C', 0.26, 2));
    canvas.drawPath(cloth, fill(lit));
    canvas.drawPath(cloth, looped());
    const { x, y, width, height } = cloth.getBounds();
    const round = across(
      [x, y],
      [x + width, y + height],
      [
        [0, '#FFFFFF', 0.34],
        [0.4, '#FFFFFF', 0],
        [0.4, '#3A1E3C', 0],
        [1, '#3A1E3C', 0.4],
      ],
    );
    canvas.drawPath(cloth, round);
  }
  canvas.drawPath(
    shape('M-35 -56 Q-37 -74 -27 -81 M-18 -56 Q-23 -70 -11 -82 M14 -56 Q8 -72 18 -84 M31 -56 Q35 -74 28 -86 M-16 -85 Q-10 -95 2 -93'),
    line('#3A1E3C', 2.4, 0.28, 1.2),
  );
}

const WICKER = { pale: '#F4CE92', base: '#D9A25C', deep: '#94602F', dark: '#7C4A22' };

/** The inside of the basket, which is seen once the heap has sunk. */
export function hollow(canvas: SkCanvas) {
  canvas.drawOval({ x: -46, y: -13, width: 116, height: 26 }, fill('#103828', 0.42, 7));
  canvas.drawOval({ x: -50, y: -72, width: 100, height: 20 }, fill('#6A3E1C'));
}

/** Willow, woven over and under, seen from the front. */
export function basket(canvas: SkCanvas) {
  const body = shape('M-50 -62 Q0 -50 50 -62 L42 -6 Q0 8 -42 -6Z');
  canvas.drawPath(body, fill(WICKER.dark));
  inside(canvas, body, () => {
    const round = across(
      [0, -2.9],
      [0, 2.9],
      [
        [0, WICKER.pale],
        [0.5, WICKER.base],
        [1, WICKER.deep],
      ],
    );
    for (let row = 0; row < 10; row++) {
      for (let n = -8; n < 9; n++) {
        if ((n + row) % 2) continue;
        const wide = 6.6 - row * 0.1;
        canvas.save();
        canvas.translate(n * wide, -57 + row * 6.2 + 6 * (1 - ((n * wide) / 50) ** 2));
        canvas.drawRRect({ rect: { x: -0.95 * wide, y: -2.9, width: 1.9 * wide, height: 5.7 }, rx: 2.8, ry: 2.8 }, round);
        canvas.restore();
      }
    }
    const side = across(
      [-50, 0],
      [50, 0],
      [
        [0, '#FFF1D0', 0.2],
        [0.35, '#3B1E0C', 0],
        [1, '#3B1E0C', 0.5],
      ],
    );
    canvas.drawRect({ x: -60, y: -70, width: 120, height: 80 }, side);
  });
  canvas.drawPath(shape('M-51 -62 Q0 -49 51 -62'), line('#8A5528', 8));
  canvas.drawPath(shape('M-51 -63.5 Q0 -50.5 51 -63.5'), line('#E9BB78', 4));
  for (let n = -8; n <= 8; n++) {
    const y = 6 * (1 - (n / 8.4) ** 2);
    canvas.drawLine(n * 6 - 2, y - 67, n * 6 + 2, y - 59, line('#8A5528', 1.2, 0.65));
  }
}

/** The ball that a fitted sheet ends as, with the creases of all that was tried. */
export function ball(canvas: SkCanvas) {
  canvas.drawOval({ x: -32, y: -8, width: 76, height: 17 }, fill('#103828', 0.42, 4));
  const sheet = shape(
    'M-34 -25 C-38 -41 -25 -50 -16 -55 C-6 -61 6 -55 16 -55 C28 -53 33 -41 35 -29 C39 -15 28 -4 17 0 C6 4 -8 0 -18 0 C-30 -3 -33 -13 -34 -25Z',
  );
  canvas.drawPath(sheet, fill('#F4F1F7'));
  inside(canvas, sheet, () => canvas.drawPaint(mottle('#8A80A8', [34, 26], 0.5, 4)));
  const round = around([-11, -42], 66, [
    [0, '#FFFFFF', 0.5],
    [0.4, '#FFFFFF', 0],
    [0.4, '#4A3E6C', 0],
    [1, '#4A3E6C', 0.62],
  ]);
  canvas.drawPath(sheet, round);
  inside(canvas, sheet, () => {
    // The elastic still holds on to something.
    const hem = shape('M-38 -22 Q-20 -34 -6 -25 Q10 -15 22 -27 Q30 -33 40 -30');
    canvas.drawPath(hem, line('#4A3E6C', 4, 0.34, 1.4));
    canvas.translate(-0.6, -2.2);
    canvas.drawPath(hem, line('#FFFFFF', 2, 0.9, 0.5));
  });
}
