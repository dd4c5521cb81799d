import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, line, oval } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';

const INK = '#101A40';

/** A grain of rice, as her doorstep. */
function doorstep(canvas: SkCanvas) {
  canvas.drawOval(oval(1, 3.6, 12, 3), fill(INK, 0.4, 1.4));
  canvas.drawOval(
    oval(0, 2, 11, 3.6),
    across(
      [-4, -2],
      [4, 6],
      [
        [0, '#FFFFFF'],
        [0.5, '#F8ECD4'],
        [1, '#C2A67E'],
      ],
    ),
  );
  canvas.drawOval(oval(-3, 0.6, 5, 0.9), fill('#FFFFFF', 0.9, 0.4));
}

/** A lock of hair, tied to a match: now she has a broom, too. */
function broom(canvas: SkCanvas) {
  canvas.drawLine(17, 0, 24, -25, line(INK, 2.4, 0.3, 1));
  canvas.drawLine(15.5, -2, 22, -26, line('#D9A066', 1.7));
  canvas.drawCircle(22, -26.4, 1.6, fill('#D8475A'));
  for (let i = 0; i < 9; i++) {
    const end = 10.6 + 1.25 * i;
    const lock = Skia.Path.MakeFromSVGString(`M16.6 -7 Q${end - 0.6} -4 ${end} 2.6`);
    if (lock) canvas.drawPath(lock, line(['#E08A4C', '#B4602E', '#F0C277'][i % 3], 1.2));
  }
  canvas.drawLine(14.6, -6.4, 18.6, -5.4, line('#73391B', 1.5));
}

/** A curl of wood keeps the draught out. */
function awning(canvas: SkCanvas) {
  const curl = Skia.Path.MakeFromSVGString('M-14 -21 C-8 -27.4 8 -27.4 14 -21 C16.4 -17.8 12 -16 11.4 -18.6');
  if (!curl) return;
  for (const [ink, wide] of [
    ['#A97841', 4.6],
    ['#F2DCAE', 3.2],
    ['#FFF8E4', 0.9],
  ] as const)
    canvas.drawPath(curl, line(ink, wide));
}

/** What is left of a show. */
function bunting(canvas: SkCanvas) {
  const string = Skia.Path.MakeFromSVGString('M-34 -33 Q0 -23 34 -33');
  if (string) canvas.drawPath(string, line('#F5EEDC', 0.9));
  ['#F2627A', '#F7BF45', '#62C596', '#7AA9F0', '#F2627A', '#F7BF45', '#62C596'].forEach((ink, i) => {
    const x = -27 + 9 * i;
    const y = -28.2 - 0.0052 * (0 - x * x);
    const flag = Skia.Path.MakeFromSVGString(`M${x - 3.4} ${y - 0.0104 * x * x} l6.8 0 l-3.4 7 Z`);
    if (flag) canvas.drawPath(flag, fill(ink));
  });
}

/** A bead on a hook shines beside her door. */
function lamp(canvas: SkCanvas) {
  const hook = Skia.Path.MakeFromSVGString('M-15 -19 C-16 -25 -24 -25 -24 -18.4');
  if (hook) canvas.drawPath(hook, line('#73391B', 1.3));
  canvas.drawCircle(-24, -14.6, 8, fill('#FFD777', 0.45, 4));
  canvas.drawCircle(
    -24,
    -14.6,
    3.9,
    across(
      [-27, -18],
      [-21, -11],
      [
        [0, '#FFF9D6'],
        [0.5, '#FFCB52'],
        [1, '#D98A1F'],
      ],
    ),
  );
  canvas.drawOval(oval(-25.3, -16.2, 1.1, 0.8), fill('#FFFFFF', 0.95, 0.2));
}

/** A bean that one can sink into. */
function cushion(canvas: SkCanvas) {
  canvas.drawOval(oval(-24, 3, 8, 2.2), fill(INK, 0.4, 1.2));
  const bean = Skia.Path.MakeFromSVGString('M-32 0C-32-6-27-7-23-6.4C-18-5.6-15.6-3-16 0.6C-16.4 4-21 4-24 3.4C-28 4-32 3.6-32 0Z');
  if (bean)
    canvas.drawPath(
      bean,
      across(
        [-30, -6],
        [-18, 4],
        [
          [0, '#F7A08E'],
          [0.5, '#C9493F'],
          [1, '#74201F'],
        ],
      ),
    );
  canvas.drawOval(oval(-26.4, -4, 3, 0.9), fill('#FFFFFF', 0.8, 0.4));
}

/** A spring from her lintel to the wall. */
function closer(canvas: SkCanvas) {
  for (const [ink, wide] of [
    ['#8A5A1C', 1.7],
    ['#E3AE45', 1.1],
    ['#FFF3C0', 0.4],
  ] as const)
    for (let turn = 0; turn < 7; turn++) {
      const wire = Skia.Path.MakeFromSVGString(
        `M${9 + 2 * turn} -15.4C${8.6 + 2 * turn}-20 ${10.8 + 2 * turn}-20 ${10.4 + 2 * turn} -15.4`,
      );
      if (wire) canvas.drawPath(wire, line(ink, wide));
    }
}

function ball(canvas: SkCanvas) {
  canvas.drawOval(oval(33, 4.4, 4.6, 1.4), fill(INK, 0.45, 1));
  canvas.drawCircle(
    32,
    0.6,
    4.4,
    across(
      [29, -3],
      [35, 4],
      [
        [0, '#E4F79C'],
        [0.5, '#93C93F'],
        [1, '#4C7F1D'],
      ],
    ),
  );
  canvas.drawOval(oval(30.6, -1.2, 1.3, 0.9), fill('#FFFFFF', 0.9, 0.2));
}

const GIFTS = [doorstep, broom, awning, bunting, lamp, cushion, closer, ball];

/** What the mouse has made of what she fetched on so many floors; the threshold of her door is at the origin. */
export const paintGifts = (floors: number) => GIFTS.slice(0, floors).map((draw) => paintStill([-40, -40, 80, 50], draw, 4));
