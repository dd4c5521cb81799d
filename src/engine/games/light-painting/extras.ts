/*
 * Paints the small pictures and makes the brushes and outlines that the moving things of a place
 * are drawn with. A picture is painted about its own 0, 0 into a box of left, top, width and
 * height, so that the drawing code can stamp it wherever it is needed. Pictures belong to one
 * place and are empty elsewhere, while lines, fills and outlines are made for any place. The
 * result therefore has the same keys whatever name is passed in.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, oval, polygon, shape } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';
import type { PlaceName } from './looks';
import { WALL } from './shadow';
import { WINDOWS } from './street';

/**
 * Half sizes, taken from the first window: the pane reaches from -W to W and from -H to H. It is
 * stamped at scale 1 on every window, so a window of another size would not be filled by it.
 */
const [{ wide: W, high: H }] = WINDOWS;
/**
 * One flat colour, so that whoever stands there is an outline before the lit pane, which
 * drawStreet stamps first.
 */
const DARK = '#5A3030';

/** Who can be seen behind a window: each stands on its sill, at 0, 0. */
const RESIDENTS: ((canvas: SkCanvas) => void)[] = [
  // somebody with a cup
  (canvas) => {
    canvas.drawCircle(-1, -21, 5, fill(DARK));
    canvas.drawPath(shape('M-10 0 C-10 -12 -7 -15.5 -1 -15.5 C5 -15.5 8 -12 8 0 Z'), fill(DARK));
    // The arm ends at 11, -13, below the middle of the cup (x 9 to 13, y -18 to -13.5). Its width
    // of 3 closes the gap of 0.5 between them.
    canvas.drawPath(shape('M5 -10 L11 -13'), line(DARK, 3));
    canvas.drawRect({ x: 9, y: -18, width: 4, height: 4.5 }, fill(DARK));
  },
  // a cat
  (canvas) => {
    canvas.drawOval(oval(2, -6, 6, 7), fill(DARK));
    canvas.drawCircle(-1, -15, 4.6, fill(DARK));
    canvas.drawPath(shape('M-5.4 -16 L-4.6 -22 L-1.2 -19 L2 -22 L3.4 -16 Z'), fill(DARK));
    canvas.drawPath(shape('M7 -2 C14 -3 12 -10 10 -12'), line(DARK, 2));
  },
  // a plant
  (canvas) => {
    canvas.drawPath(shape('M-5 0 L-6.5 -8 L6.5 -8 L5 0 Z'), fill('#8A4A34'));
    // Each pair is the tip of a leaf, and both of its edges bend with it. For -10, -20 the way up
    // bends at -4, -14 and the way back at -5, -10, which leaves the leaf its width.
    for (const [x, y] of [
      [-10, -20],
      [-5, -27],
      [1, -30],
      [7, -25],
      [11, -17],
    ])
      canvas.drawPath(shape(`M0 -7 Q${0.2 * x - 2} ${0.7 * y} ${x} ${y} Q${0.8 * x + 3} ${0.5 * y} 1 -7 Z`), fill('#3F5A38'));
  },
  // somebody who dances
  (canvas) => {
    canvas.drawCircle(1, -22, 4.6, fill(DARK));
    canvas.drawPath(shape('M-3 -16.5 L5 -16.5 L9 0 L-8 0 Z'), fill(DARK));
    canvas.drawPath(shape('M-2 -15 L-9 -24 M4 -15 L11 -22'), line(DARK, 2.8));
  },
  // two at a table
  (canvas) => {
    // The same figure twice, mirrored by the sign of x. Their inner edges meet the ground at -3
    // and 3, just where the table begins and ends.
    for (const side of [-1, 1]) {
      canvas.drawCircle(7.5 * side, -15, 4, fill(DARK));
      canvas.drawPath(shape(`M${3 * side} 0 L${4 * side} -10 L${11.5 * side} -10 L${13.5 * side} 0 Z`), fill(DARK));
    }
    canvas.drawRect({ x: -3, y: -5, width: 6, height: 5 }, fill('#8A4A34'));
    canvas.drawLine(0, -38, 0, -31, line(DARK, 1));
    canvas.drawPath(shape('M-5 -27 L-2 -31.5 L2 -31.5 L5 -27 Z'), fill(DARK));
  },
  // a child that looks out
  (canvas) => {
    canvas.drawCircle(3, -9, 5.4, fill(DARK));
    canvas.drawPath(shape('M-4 0 C-4 -3 0 -4.5 3 -4.5 C7 -4.5 10 -3 10 0 Z'), fill(DARK));
    canvas.drawCircle(-8.5, -5, 3.4, fill('#8A4A34'));
    for (const at of [-11, -6]) canvas.drawCircle(at, -8, 1.6, fill('#8A4A34'));
  },
];

/** A lamp, and curtains. */
function paintPane(canvas: SkCanvas) {
  canvas.drawRect({ x: -W, y: -H, width: 2 * W, height: 2 * H }, across([0, -H], [0, H], evenly(['#FFE9B4', '#FFCB74', '#F2A24E'])));
  // The second layer keeps one colour and loses its strength from 0.9 to 0 over 1.2 W, so the
  // gradient below shows through towards the edges.
  canvas.drawRect(
    { x: -W, y: -H, width: 2 * W, height: 2 * H },
    around([0, -H / 2], 1.2 * W, [
      [0, '#FFF8DC', 0.9],
      [1, '#FFF8DC', 0],
    ]),
  );
  // Mirrored like the pair at the table. A curtain covers the top from 0.45 W outwards and ends at
  // 0.5 H, three quarters of the way down, so the middle stays open for the resident.
  for (const side of [-1, 1])
    canvas.drawPath(
      shape(`M${side * W} ${-H} L${side * 0.45 * W} ${-H} Q${side * 0.6 * W} 0 ${side * 0.92 * W} ${0.5 * H} L${side * W} ${0.5 * H} Z`),
      fill('#E08A5A', 0.75),
    );
}

/** Five points, and a light edge on each. */
function paintStar(canvas: SkCanvas) {
  // Ten corners, 36 degrees apart, beginning straight up: even ones are tips at 9.2, odd ones
  // notches at 4. So the first is 0, -9.2 and the second about 2.35, -3.24.
  const points = Array.from({ length: 10 }, (_, n): [number, number] => {
    const [turn, far] = [(n / 5) * Math.PI - Math.PI / 2, n % 2 ? 4 : 9.2];
    return [far * Math.cos(turn), far * Math.sin(turn)];
  });
  canvas.drawPath(polygon(points), across([-8, -8], [8, 8], evenly(['#FFFDF0', '#FFE08A', '#F2A83C'])));
  // From a tip to the middle to the next notch is one half of a ray. Lighting the same half of all
  // five makes the star look folded.
  for (let n = 0; n < 10; n += 2) canvas.drawPath(polygon([points[n], [0, 0], points[(n + 1) % 10]]), fill('#FFFFFF', 0.4));
}

/** Of glass, with a light inside. */
const paintBulb = (ink: string) => (canvas: SkCanvas) => {
  // Larger than the glass by 0.9 and painted before it, so what remains of it is a dark rim.
  canvas.drawCircle(0, 0, 4.6, fill('#0E2A1C', 0.8));
  canvas.drawCircle(0, 0, 3.7, fill(ink));
  canvas.drawCircle(-0.7, -0.8, 1.7, fill('#FFFFFF', 0.85));
};

function paintLeaf(canvas: SkCanvas) {
  // The stalk is at 0, 0 and the tip at 27, -1, so an unturned leaf points to the right. drawBean
  // counts its angles from there.
  const leaf = shape('M0 0 C5 -9 17 -10 27 -1 C18 8 6 8 0 0 Z');
  canvas.drawPath(leaf, across([0, -8], [10, 8], evenly(['#C9EE86', '#79BE4E', '#3F8440'])));
  inside(canvas, leaf, () => {
    canvas.drawPath(shape('M0 0 Q12 -2.5 27 -1'), line('#E4F7B4', 1, 0.8));
    for (const at of [6, 11, 16]) canvas.drawPath(shape(`M${at} -1.4 L${at + 5} -7 M${at} -1.4 L${at + 5} 5`), line('#E4F7B4', 0.6, 0.5));
  });
}

function paintBlossom(canvas: SkCanvas) {
  for (let n = 0; n < 5; n++) {
    // Without save and restore the turns would add up: the third petal would stand at 216 degrees
    // instead of 144. The gradient turns along, so every petal is light at its tip.
    canvas.save();
    canvas.rotate(72 * n, 0, 0);
    canvas.drawPath(
      shape('M0 0 C-8 -5 -7 -14 0 -13 C7 -14 8 -5 0 0 Z'),
      across([0, -14], [0, 0], evenly(['#FFF6F8', '#FFC2CF', '#F0799A'])),
    );
    canvas.restore();
  }
  // Comes last, to cover the point where the petals meet.
  canvas.drawCircle(0, 0, 3, around([-1, -1], 3.4, evenly(['#FFF6C0', '#F7B93E'])));
}

/** Each is painted for the one place that needs it. */
export function paintExtras(name: PlaceName, detail: number) {
  // For another place this gives an empty picture of one by one, so the key is still there and
  // costs next to nothing. The star and the bulbs ask for twice the detail; drawSquare stamps the
  // star at up to 2.1 times its size.
  const only = (place: PlaceName, box: Parameters<typeof paintStill>[0], paint: (canvas: SkCanvas) => void, sharp = detail) =>
    name === place ? paintStill(box, paint, sharp) : paintStill([0, 0, 1, 1], () => {}, 1);
  // A shared brush: drawFrogs, drawBell and drawGuide each set its alpha before they draw with it,
  // so none of them may count on the alpha given at the start.
  const ring = line('#FFDF9E', 2.2);
  return {
    pane: only('street', [-W, -H, 2 * W, 2 * H], paintPane),
    cross: line('#FFF3DC', 1.6, 0.75),
    residents: RESIDENTS.map((paint) => only('street', [-W, -2 * H, 2 * W, 2 * H], paint)),
    star: only('square', [-10, -10, 20, 20], paintStar, 2 * detail),
    bulbs: ['#FFC93F', '#FF5A48', '#58C4FF', '#FF86BC'].map((ink) => only('square', [-5, -5, 10, 10], paintBulb(ink), 2 * detail)),
    wire: line('#10291C', 1.5, 0.75),
    leaf: only('patch', [-1, -11, 30, 20], paintLeaf),
    blossom: only('patch', [-15, -15, 30, 30], paintBlossom),
    throat: only('pond', [-24, -20, 48, 40], (canvas) =>
      canvas.drawOval(oval(0, 0, 22, 17), around([-7, -7], 30, evenly(['#FFFDE0', '#F4E9A0', '#B9B45A']))),
    ),
    vine: [line('#1E3B26', 6.4), line('#5FA546', 4.6), line('#C9EE86', 1.3, 0.8)],
    fuse: [line('#20152E', 4.4, 0.7), line('#E8D3A8', 2.4, 0.85)],
    ring,
    sun: fill('#FFF1C4'),
    shade: fill('#120A22'),
    // she looks to the right, one high
    mouse: shape(
      'M-13 0 C-17 -9 -11 -17 -4 -17 C-6 -25 -1 -30 3 -27 C7 -31 12 -27 10 -22 C14 -21 17 -18 19 -17 C16 -14 13 -13 11 -12 C13 -8 13 -4 12 0 Z M-13 -2 C-21 -2 -25 -7 -26 -14 C-24 -8 -20 -5 -13 -5 Z',
    ),
    wall: polygon([
      [35, WALL + 3],
      [35, 385],
      [206, 286],
      [377, 385],
      [377, WALL + 3],
    ]),
  };
}
