import { across, channels, fill, type Ink, line, oval, shape } from '@/kit/canvas/brush';
import { mix, WHITE } from '@/kit/numbers/colour';
import { ball, block, clay, ground, type Scene, VIEW } from './scenery';

/** Grass, and what flowers in it. */
export const GREEN = ['#5E9A48', '#7DB257', '#A2CB69', '#4B8146'];
export const PETALS = ['#FFFFFF', '#F6B4C6', '#FFDB6E'];

/** A round tree. `y` is where it stands, `size` about half its height. */
export function tree(scene: Scene, x: number, y: number, size: number, ink: Ink = '#6FA650') {
  const { rand } = scene;
  ground(scene, x + 0.18 * size, y, 0.62 * size);
  clay(
    scene,
    shape(
      `M${x - 0.08 * size} ${y} q${0.06 * size} ${-0.5 * size} ${-0.01 * size} ${-0.9 * size} h${0.15 * size} q0 ${0.5 * size} ${0.06 * size} ${0.9 * size}Z`,
    ),
    '#8A5F42',
  );
  for (const [dx, dy, r] of [
    [-0.38, -0.86, 0.36],
    [0.4, -0.84, 0.35],
    [0.02, -0.78, 0.36],
    [-0.2, -1.28, 0.4],
    [0.26, -1.24, 0.36],
    [0.02, -1.58, 0.32],
  ])
    ball(scene, x + dx * size, y + dy * size, r * size, mix(channels(ink), [255, 236, 150], 0.16 * rand()), 0.9);
}

export function pine(scene: Scene, x: number, y: number, size: number, ink: Ink = '#3F7F66', snow = false) {
  ground(scene, x + 0.1 * size, y, 0.4 * size);
  clay(scene, block(x - 0.05 * size, y - 0.22 * size, 0.1 * size, 0.22 * size), '#7A563F');
  for (const [up, wide, high] of [
    [0.14, 0.42, 0.62],
    [0.5, 0.34, 0.56],
    [0.84, 0.25, 0.5],
  ]) {
    const [low, w, top] = [y - up * size, wide * size, y - (up + high) * size];
    const tier = shape(
      `M${x} ${top} C${x + 0.25 * w} ${top + 0.5 * (low - top)} ${x + w} ${low - 0.1 * size} ${x + w} ${low - 0.02 * size} Q${x} ${low + 0.14 * size} ${x - w} ${low - 0.02 * size} C${x - w} ${low - 0.1 * size} ${x - 0.25 * w} ${top + 0.5 * (low - top)} ${x} ${top}Z`,
    );
    clay(scene, tier, ink);
    if (!snow) continue;
    clay(
      scene,
      shape(
        `M${x} ${top} C${x + 0.2 * w} ${top + 0.4 * (low - top)} ${x + 0.6 * w} ${low - 0.2 * size} ${x + 0.62 * w} ${low - 0.16 * size} Q${x + 0.3 * w} ${low - 0.22 * size} ${x + 0.1 * w} ${low - 0.1 * size} Q${x - 0.2 * w} ${low - 0.24 * size} ${x - 0.62 * w} ${low - 0.13 * size} C${x - 0.6 * w} ${low - 0.2 * size} ${x - 0.2 * w} ${top + 0.4 * (low - top)} ${x} ${top}Z`,
      ),
      '#F3F8FC',
      0.5,
    );
  }
}

export function cypress(scene: Scene, x: number, y: number, size: number) {
  ground(scene, x + 0.14 * size, y, 0.3 * size);
  clay(
    scene,
    shape(
      `M${x} ${y - 1.5 * size} C${x + 0.26 * size} ${y - size} ${x + 0.24 * size} ${y - 0.1 * size} ${x} ${y} C${x - 0.24 * size} ${y - 0.1 * size} ${x - 0.26 * size} ${y - size} ${x} ${y - 1.5 * size}Z`,
    ),
    '#4C7F58',
  );
}

/** It leans to the right, or with -1 to the left. */
export function palm(scene: Scene, x: number, y: number, size: number, lean = 1) {
  const { canvas, tone } = scene;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(lean, 1);
  ground(scene, 0, 0, 0.4 * size);
  const [tx, ty] = [0.42 * size, -1.5 * size];
  clay(
    scene,
    shape(
      `M${-0.07 * size} 0 Q${0.02 * size} ${-0.9 * size} ${tx - 0.03 * size} ${ty} h${0.08 * size} Q${0.12 * size} ${-0.8 * size} ${0.09 * size} 0Z`,
    ),
    '#B98A5C',
  );
  for (const turn of [-168, -140, -24, 4, -108, -64, -84]) {
    canvas.save();
    canvas.translate(tx, ty);
    canvas.rotate(turn, 0, 0);
    const flat = Math.abs(turn + 84) / 84;
    canvas.drawPath(
      shape(
        `M0 0 Q${0.4 * size} ${(turn < -84 ? 0.3 : -0.3) * size * flat} ${0.86 * size} ${(turn < -84 ? -0.22 : 0.22) * size} Q${0.4 * size} ${(turn < -84 ? 0.02 : -0.02) * size} 0 0Z`,
      ),
      across(
        [0, 0],
        [0.86 * size, 0],
        [
          [0, tone('#3F8A57')],
          [1, tone('#9CCB62')],
        ],
      ),
    );
    canvas.restore();
  }
  for (const dx of [-0.07, 0.05]) ball(scene, tx + dx * size, ty + 0.07 * size, 0.07 * size, '#8A5A3A');
  canvas.restore();
}

export function cactus(scene: Scene, x: number, y: number, size: number) {
  const { canvas, tone } = scene;
  ground(scene, x + 0.1 * size, y, 0.4 * size);
  const arm = (side: number, from: number, up: number) => {
    const w = 0.1 * size;
    const [ax, ay] = [x + side * 0.34 * size, y - from * size];
    clay(
      scene,
      shape(
        `M${x} ${ay} h${side * 0.3 * size} q${side * 0.04 * size} 0 ${side * 0.04 * size} ${-0.05 * size} V${ay - up * size} q0 ${-w} ${side * -w} ${-w} q${side * -w} 0 ${side * -w} ${w} V${ay - 0.17 * size} H${x}Z`,
      ),
      '#5E9A69',
    );
    return ax;
  };
  arm(-1, 0.5, 0.4);
  arm(1, 0.68, 0.5);
  clay(scene, block(x - 0.13 * size, y - 1.5 * size, 0.26 * size, 1.5 * size, 0.13 * size), '#67A672');
  for (const dx of [-0.06, 0, 0.06])
    canvas.drawLine(x + dx * size, y - 1.4 * size, x + dx * size, y - 2, line(tone('#3E7550'), 0.014 * size, 0.5));
  ball(scene, x + 0.02 * size, y - 1.51 * size, 0.07 * size, '#F08FA6');
}

/** Blades from far and short to near and long, with flowers among them. */
export function meadow(scene: Scene, crest: (x: number) => number, inks: readonly Ink[], petals: readonly Ink[] = [], many = 300) {
  const { canvas, rand, tone } = scene;
  const blades = inks.map((ink) => line(tone(ink), 1.5));
  const flowers = petals.map((ink) => fill(tone(ink)));
  const heart = fill(tone('#E8A23A'));
  for (let n = 0; n < many; n++) {
    const near = n / many;
    const x = rand() * VIEW.width;
    const from = crest(x) + 4;
    const y = from + near * (VIEW.height + 8 - from);
    const tall = 4 + near * 17 * (0.6 + 0.7 * rand());
    const lean = (rand() - 0.35) * 0.7 * tall;
    const blade = blades[n % blades.length];
    blade.setStrokeWidth(0.8 + 1.5 * near);
    canvas.drawLine(x, y, x + lean, y - tall, blade);
    if (!flowers.length || n % 9 || near < 0.12) continue;
    const [fx, fy, r] = [x + lean, y - tall, 1 + 2.5 * near];
    const petal = flowers[(n / 9) % flowers.length];
    for (let leaf = 0; leaf < 5; leaf++)
      canvas.drawCircle(fx + Math.cos(1.257 * leaf) * r, fy + Math.sin(1.257 * leaf) * 0.8 * r, 0.64 * r, petal);
    canvas.drawCircle(fx, fy, 0.5 * r, heart);
  }
}

/** A round bush with flowers or berries on it. */
export function bush(scene: Scene, x: number, y: number, size: number, ink: Ink, dots?: Ink) {
  const { canvas, rand, tone } = scene;
  ground(scene, x, y, 1.1 * size);
  for (const [dx, dy, r] of [
    [-0.55, -0.32, 0.42],
    [0.55, -0.3, 0.4],
    [-0.18, -0.58, 0.5],
    [0.28, -0.5, 0.46],
    [0, -0.28, 0.4],
  ])
    ball(scene, x + dx * size, y + dy * size, r * size, ink, 0.9);
  if (!dots) return;
  const [dot, light] = [fill(tone(dots)), fill(tone(mix(channels(dots), WHITE, 0.5)))];
  for (let n = 0; n < 16; n++) {
    const [turn, far] = [rand() * 6.28, Math.sqrt(rand()) * 0.72 * size];
    const [dx, dy] = [Math.cos(turn) * far * 1.1, Math.sin(turn) * far * 0.62 - 0.46 * size];
    canvas.drawOval(oval(x + dx, y + dy, 0.075 * size), dot);
    canvas.drawOval(oval(x + dx - 0.02 * size, y + dy - 0.03 * size, 0.03 * size), light);
  }
}
