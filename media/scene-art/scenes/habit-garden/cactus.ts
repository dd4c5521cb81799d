import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { around, fill, line, onto, type Point, polygon } from '@/kit/canvas/brush';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';
import { CACTUS_HEIGHT, CACTUS_WIDTH, mix, PLANTS } from '@/mini-apps/mind/habit-garden/plants';
import { paintLeaf } from './leaf';
import type { Foliage } from './plant';

/** The middle line of a trunk or an arm, its last point the rounded end. */
type Column = { spine: Point[]; radius: number };

const RIBS = 9;
const FINENESS = 4;

/** Ribs run along a column and meet at its round top. */
function paintColumn(canvas: SkCanvas, { spine, radius }: Column, { light, dark }: Foliage, spineStep: number, round: boolean) {
  const small = Math.min(1, 0.35 + radius / 34); // spines would hide a small cactus
  const lengths = [0];
  for (let i = 1; i < spine.length; i++)
    lengths.push(lengths[i - 1] + Math.hypot(spine[i][0] - spine[i - 1][0], spine[i][1] - spine[i - 1][1]));
  const whole = lengths[lengths.length - 1];
  const sections = Array.from({ length: 60 }, (_, k) => {
    const at = whole * Math.sin(((k / 59) * Math.PI) / 2); // closer towards the top
    const i = Math.max(
      1,
      lengths.findIndex((length) => length >= at - 1e-6),
    );
    const t = (at - lengths[i - 1]) / (lengths[i] - lengths[i - 1]);
    const [[x0, y0], [x1, y1]] = [spine[i - 1], spine[i]];
    const size = Math.hypot(x1 - x0, y1 - y0);
    const left = Math.min(1, (whole - at) / radius);
    const foot = round ? Math.min(1, at / radius) : 1;
    const half = radius * Math.sqrt(1 - (1 - left) ** 2) * (0.72 + 0.28 * Math.sqrt(1 - (1 - foot) ** 2));
    return { x: x0 + (x1 - x0) * t, y: y0 + (y1 - y0) * t, nx: (-(y1 - y0) / size) * half, ny: ((x1 - x0) / size) * half, at };
  });
  const side = (f: number) => sections.map(({ x, y, nx, ny }): Point => [x + nx * f, y + ny * f]);
  // Seen from the side, ribs crowd towards the edges. Upwards, `nx` points to the right.
  const across = (rib: number) => Math.sin((rib / RIBS - 0.5) * Math.PI);
  canvas.drawPath(polygon([...side(-1), ...side(1).reverse()]), fill(dark));
  for (let strip = 0; strip < RIBS * FINENESS; strip++) {
    const [from, to] = [strip / FINENESS, (strip + 1.15) / FINENESS];
    const slope = ((strip + 0.5) / FINENESS) % 1; // 0 and 1 are furrows
    const f = across((strip + 0.5) / FINENESS);
    const body = Math.max(0, 0.9 * Math.sqrt(1 - f * f) - 0.62 * f - 0.1); // round, lit from the left
    const ridge = Math.sin(Math.PI * slope) ** 0.8 - 0.7 * (slope - 0.35);
    const shine = Math.max(0, Math.min(1, 0.5 * body + 0.42 * ridge * (0.55 + 0.45 * body) - 0.08));
    const colour = shine > 0.6 ? mix(light, '#DFF5CF', (shine - 0.6) * 1.1) : mix(mix(dark, '#1F5B46', 0.5), light, shine / 0.6);
    canvas.drawPath(polygon([...side(across(from)), ...side(across(Math.min(RIBS, to))).reverse()]), fill(colour));
  }
  // Old skin near the ground turns to cork; a waxy bloom lies on the side that the light finds.
  const hull = polygon([...side(-1), ...side(1).reverse()]);
  canvas.save();
  canvas.clipPath(hull, ClipOp.Intersect, true);
  const [bx, by] = spine[0];
  if (round)
    canvas.drawCircle(
      bx,
      by,
      1.5 * radius,
      around([bx, by], 1.5 * radius, [
        [0, '#8A7A4A', 0.55],
        [0.6, '#8A7A4A', 0.16],
        [1, '#8A7A4A', 0],
      ]),
    );
  canvas.drawPath(polygon([...side(0.5), ...side(1.3).reverse()]), fill('#0B3A34', 0.4, 0.22 * radius));
  canvas.drawPath(polygon([...side(-0.72), ...side(-0.42).reverse()]), fill('#F2FFE4', 0.3, 0.14 * radius));
  for (let i = 0; i < 160; i++) {
    const { x, y, nx, ny } = sections[Math.floor(30 + 29.9 * wobble(i))];
    const f = wobble(i + 0.5);
    canvas.drawCircle(x + nx * f, y + ny * f, 0.35, fill(i % 2 ? '#E8FFDC' : '#1B5A42', 0.25));
  }
  canvas.restore();

  // Woolly cushions sit on the ribs, each with its star of spines.
  const wool = fill('#F4EBCB', 0.9);
  const spines = line('#FFFBEA', 0.42 * small, 0.85);
  const hollow = fill('#17503C', 0.3, 0.5);
  for (let rib = 1; rib < RIBS - 1; rib += small < 0.8 ? 2 : 1) {
    const f = across(rib + 0.5);
    for (let at = (0.4 + 0.5 * (rib % 2)) * spineStep + (round ? 0.3 : 0) * radius; at < whole - 0.18 * radius; at += spineStep) {
      const { x, y, nx, ny } = sections[Math.round((Math.asin(at / whole) / (Math.PI / 2)) * 59)];
      const [sx, sy] = [x + nx * f, y + ny * f];
      canvas.drawCircle(sx + 0.4, sy + 0.7, 1.3 * small, hollow);
      for (let i = 0; i < 6; i++) {
        const a = (i / 6) * 2 * Math.PI + 0.5 * wobble(rib + at + i);
        const long = small * (2.2 + 0.8 * wobble(rib * 3 + at + i));
        canvas.drawLine(sx, sy, sx + long * Math.cos(a) + 1.2 * f, sy + long * Math.sin(a) + 0.4, spines);
      }
      canvas.drawCircle(sx, sy, 0.6 * small, wool);
    }
  }
}

export function paintCactus(canvas: SkCanvas, stage: number, H: number, foliage: Foliage) {
  const { petal, petal2, center } = PLANTS.cactus;
  const w = CACTUS_WIDTH[stage] * H;
  const c = CACTUS_HEIGHT[stage] * H;
  const step = Math.max(6, c / 6);

  /** Out of the trunk and up, in one bend. */
  const arm = (side: number, from: number, out: number, top: number, radius: number): Column => {
    const spine: Point[] = [[side * 0.3 * w, from * c]];
    for (let i = 0; i <= 10; i++) {
      const a = (i / 10) * (Math.PI / 2);
      const bend = Math.min(0.3 * w, (out - 0.3) * w);
      spine.push([side * (out * w - bend + bend * Math.sin(a)), from * c - bend * (1 - Math.cos(a))]);
    }
    spine.push([side * out * w, top * c]);
    return { spine, radius: radius * w };
  };
  if (stage >= 5) paintColumn(canvas, arm(-1, -0.3, 0.62, -0.7, 0.18), foliage, step, false);
  if (stage >= 4) paintColumn(canvas, arm(1, -0.42, 0.73, -0.92, 0.21), foliage, step, false);
  if (stage >= 4) canvas.drawOval({ x: -0.56 * w, y: -0.72 * c, width: 1.16 * w, height: 0.62 * c }, onto(fill('#0F3B2C', 0.38, 0.07 * w)));
  paintColumn(
    canvas,
    {
      spine: [
        [0, 0.012 * H],
        [0, -0.5 * c],
        [0, -c],
      ],
      radius: w / 2,
    },
    foliage,
    step,
    true,
  );

  if (stage < 4) return;
  const open = stage === 5;
  const [count, length, spread] = open ? [9, 0.075 * H, 1.5] : [5, 0.042 * H, 0.8];
  const order = Array.from({ length: count }, (_, i) => i).sort((a, b) => Math.abs(b - (count - 1) / 2) - Math.abs(a - (count - 1) / 2));
  const crown = (at: Point, size: number, seed: number) => {
    const petalAt = (i: number, turn: number, scale: number, colours: [string, string]) =>
      paintLeaf(canvas, {
        at,
        angle: -Math.PI / 2 + ((i - (count - 1) / 2) / count) * Math.PI * spread + turn,
        length: length * size * scale,
        width: 0.2 * length * size,
        form: 'ray',
        curl: ((i - (count - 1) / 2) / count) * 0.9,
        colours,
        shade: '#D04A82',
        ribs: 2,
        ribColour: '#E0568C',
        rim: 0.65,
        shadow: 0.3,
        seed: i + seed,
      });
    for (const i of order) petalAt(i, 0.16, 1.04, [mix(petal2, '#A82C62', 0.5), petal2]);
    for (const i of order) petalAt(i, 0, 0.9, [mix(petal2, '#C23C74', 0.4), mix(petal, '#FFE3EE', 0.25)]);
    if (!open) return;
    for (const i of order.slice(2)) petalAt(i, -0.1, 0.62, [mix(petal2, '#C23C74', 0.3), mix(petal, '#FFF0F5', 0.5)]);
    const [x, y] = [at[0], at[1] - 0.004 * H * size];
    for (let i = 0; i < 30; i++) {
      const a = -Math.PI / 2 + 1.15 * wobble(i);
      const out = 0.031 * H * size * (0.65 + 0.35 * Math.abs(wobble(i + 0.5)));
      const [px, py] = [x + out * Math.cos(a), y + out * Math.sin(a)];
      canvas.drawLine(x, y, px, py, line('#FFE9D0', Math.max(0.25, 0.0014 * H), 0.55));
      canvas.drawCircle(px, py, 0.0026 * H * size, fill(i % 3 ? center : '#F7B84A'));
    }
  };
  crown([0, -c + 0.012 * H], 1, 1);
  if (open)
    for (const [x, y] of [
      [0.73 * w, -0.92 * c],
      [-0.62 * w, -0.7 * c],
    ] as Point[])
      crown([x, y + 0.008 * H], 0.5, x);
}
