import { across, channels, fill, type Ink, inside, line, shape } from '@/kit/canvas/brush';
import { mix, WHITE } from '@/kit/numbers/colour';
import { ball, block, clay, ground, type Scene } from './scenery';

/** A pane that is lit in the evening. */
export function lit(scene: Scene, x: number, y: number, width: number, height: number, round = 1.5, on = true) {
  const { canvas, tone, hour, lamp } = scene;
  const burns = on && (hour === 'night' || hour === 'dusk');
  canvas.drawPath(block(x - 1.6, y - 1.6, width + 3.2, height + 3.2, round + 1), fill(tone('#FFF6E4')));
  const glass = burns
    ? fill('#FFD98C')
    : across(
        [x, y],
        [x + width, y + height],
        [
          [0, tone('#BFE3F0')],
          [0.5, tone('#6F9DB5')],
          [1, tone('#4C7390')],
        ],
      );
  canvas.drawPath(block(x, y, width, height, round), glass);
  canvas.drawLine(x + width / 2, y, x + width / 2, y + height, line(tone('#FFF6E4'), 1.3));
  canvas.drawLine(x, y + 0.45 * height, x + width, y + 0.45 * height, line(tone('#FFF6E4'), 1.3));
  if (burns) lamp(x + width / 2, y + height / 2, 1.5 * Math.max(width, height));
}

export type House = { wall: Ink; roof: Ink; cols?: number; rows?: number; door?: Ink; chimney?: boolean; flat?: boolean };

/** A house that stands at `y`, with a gable towards us. */
export function house(scene: Scene, x: number, y: number, width: number, height: number, look: House) {
  const { canvas, tone, rand } = scene;
  const { wall, roof, cols = 2, rows = 1, door, chimney, flat } = look;
  const gable = flat ? 0 : 0.42 * width;
  ground(scene, x + 0.58 * width, y, 0.62 * width, 0.07 * width);
  if (chimney) {
    clay(
      scene,
      block(x + 0.68 * width, y - height - 0.9 * gable - 4, 0.13 * width, gable + 8, 1.5),
      mix(channels(roof), [120, 90, 90], 0.4),
    );
    ball(scene, x + 0.745 * width, y - height - 0.9 * gable - 11, 3.4, '#F4F0EA', 0.4);
    ball(scene, x + 0.78 * width, y - height - 0.9 * gable - 20, 5, '#F4F0EA', 0.4);
  }
  clay(
    scene,
    flat
      ? block(x, y - height, width, height, 2)
      : shape(`M${x} ${y} V${y - height} L${x + width / 2} ${y - height - gable} L${x + width} ${y - height} V${y}Z`),
    wall,
  );
  const pitch = [width / cols, height / (rows + (door ? 0.35 : 0.2))];
  const [w, h] = [0.44 * pitch[0], 0.52 * pitch[1]];
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++)
      lit(scene, x + (col + 0.5) * pitch[0] - w / 2, y - height + (row + 0.28) * pitch[1], w, h, 1.5, rand() < 0.62);
  }
  if (!flat) {
    lit(scene, x + width / 2 - 0.07 * width, y - height - 0.48 * gable, 0.14 * width, 0.14 * width, 0.07 * width);
    // Two slopes of a roof that stands out over the walls.
    const slope = (side: number) => {
      const [cx, ex] = [x + width / 2, x + width / 2 + side * 0.6 * width];
      return shape(
        `M${cx} ${y - height - gable - 6} L${ex} ${y - height + 0.075 * width} l${side * -5} 5 L${cx} ${y - height - gable + 5}Z`,
      );
    };
    clay(scene, slope(1), mix(channels(roof), [60, 30, 60], 0.28), 0.6);
    clay(scene, slope(-1), roof, 0.8);
  }
  if (!door) return;
  const [dw, dh] = [Math.min(0.22 * width, 15), Math.min(0.4 * height, 28)];
  clay(
    scene,
    shape(`M${x + width / 2 - dw / 2} ${y} v${-0.75 * dh} q0 ${-0.3 * dh} ${dw / 2} ${-0.3 * dh} t${dw / 2} ${0.3 * dh} v${0.75 * dh}Z`),
    door,
  );
  canvas.drawCircle(x + width / 2 + 0.28 * dw, y - 0.45 * dh, 1.1, fill(tone('#FFE2A0')));
}

export function lighthouse(scene: Scene, x: number, y: number, size: number) {
  const { canvas, tone, lamp } = scene;
  const [top, wide] = [y - 1.7 * size, 0.24 * size];
  const tower = shape(`M${x - 0.62 * wide} ${top} H${x + 0.62 * wide} L${x + wide} ${y} H${x - wide}Z`);
  ground(scene, x + 0.1 * size, y, 0.5 * size, 0.07 * size);
  clay(scene, tower, '#FFF8EA');
  inside(canvas, tower, () => {
    for (const at of [0.16, 0.55]) {
      const band = top + at * (y - top);
      clay(
        scene,
        shape(
          `M${x - 2 * wide} ${band} q${2 * wide} ${0.06 * size} ${4 * wide} 0 v${0.3 * size} q${-2 * wide} ${0.06 * size} ${-4 * wide} 0Z`,
        ),
        '#DB5546',
      );
    }
    canvas.drawRect(
      { x: x - wide, y: top, width: 2 * wide, height: y - top },
      across(
        [x - wide, 0],
        [x + wide, 0],
        [
          [0, WHITE, 0.12],
          [0.35, WHITE, 0],
          [1, '#262B55', 0.36],
        ],
      ),
    );
  });
  for (const [at, dx] of [
    [0.32, -0.02],
    [0.72, 0.03],
  ]) {
    const wy = top + at * (y - top);
    canvas.drawPath(block(x + dx * size - 0.045 * size, wy, 0.09 * size, 0.13 * size, 0.045 * size), fill(tone('#50607C')));
    lamp(x + dx * size, wy + 0.06 * size, 0.16 * size);
  }
  canvas.drawPath(block(x - 0.14 * size, top - 0.26 * size, 0.28 * size, 0.25 * size, 2), fill(tone('#CFE9EE')));
  for (const dx of [-0.14, 0, 0.14]) canvas.drawLine(x + dx * size, top - 0.25 * size, x + dx * size, top, line(tone('#414A63'), 1.5));
  clay(scene, block(x - 0.23 * size, top - 0.035 * size, 0.46 * size, 0.06 * size, 1.5), '#4A536E');
  clay(
    scene,
    shape(`M${x - 0.2 * size} ${top - 0.24 * size} Q${x} ${top - 0.56 * size} ${x + 0.2 * size} ${top - 0.24 * size}Z`),
    '#D8574A',
  );
  ball(scene, x, top - 0.41 * size, 0.035 * size, '#D8574A');
  lamp(x, top - 0.13 * size, 0.95 * size, '#FFE29A');
}

/** A boat on the water, under sail or not. */
export function boat(scene: Scene, x: number, y: number, size: number, ink: Ink, sail?: Ink) {
  const { canvas, tone } = scene;
  canvas.drawOval({ x: x - 0.56 * size, y: y - 0.03 * size, width: 1.12 * size, height: 0.14 * size }, fill(tone('#17405A'), 0.3));
  if (sail) {
    canvas.drawLine(x, y - 0.14 * size, x, y - 1.25 * size, line(tone('#8A6548'), 0.035 * size));
    clay(
      scene,
      shape(
        `M${x + 0.04 * size} ${y - 1.2 * size} Q${x + 0.56 * size} ${y - 0.7 * size} ${x + 0.5 * size} ${y - 0.28 * size} H${x + 0.04 * size}Z`,
      ),
      sail,
    );
    clay(
      scene,
      shape(
        `M${x - 0.04 * size} ${y - 1.05 * size} Q${x - 0.34 * size} ${y - 0.6 * size} ${x - 0.38 * size} ${y - 0.28 * size} H${x - 0.04 * size}Z`,
      ),
      '#FFFDF4',
    );
  }
  clay(
    scene,
    shape(
      `M${x - 0.55 * size} ${y - 0.2 * size} H${x + 0.55 * size} Q${x + 0.46 * size} ${y + 0.05 * size} ${x + 0.26 * size} ${y + 0.05 * size} H${x - 0.3 * size} Q${x - 0.48 * size} ${y + 0.03 * size} ${x - 0.55 * size} ${y - 0.2 * size}Z`,
    ),
    ink,
  );
}

export function balloon(scene: Scene, x: number, y: number, size: number, ink: Ink, stripe: Ink) {
  const { canvas, tone, lamp } = scene;
  const skin = shape(
    `M${x} ${y - size} C${x + 0.66 * size} ${y - size} ${x + 0.66 * size} ${y - 0.2 * size} ${x + 0.12 * size} ${y + 0.32 * size} H${x - 0.12 * size} C${x - 0.66 * size} ${y - 0.2 * size} ${x - 0.66 * size} ${y - size} ${x} ${y - size}Z`,
  );
  clay(scene, skin, ink);
  inside(canvas, skin, () => {
    for (const side of [-1, 1])
      canvas.drawPath(
        shape(
          `M${x} ${y - size} C${x + side * 0.42 * size} ${y - size} ${x + side * 0.4 * size} ${y - 0.2 * size} ${x + side * 0.07 * size} ${y + 0.34 * size} h${side * -0.04 * size} C${x + side * 0.17 * size} ${y - 0.2 * size} ${x + side * 0.17 * size} ${y - size} ${x} ${y - size}Z`,
        ),
        fill(tone(stripe), 0.9),
      );
    canvas.drawPaint(
      across(
        [x - 0.5 * size, y - size],
        [x + 0.5 * size, y],
        [
          [0, WHITE, 0.3],
          [0.4, WHITE, 0],
          [1, '#262B55', 0.34],
        ],
      ),
    );
  });
  const rope = line(tone('#7A5B44'), 0.8);
  for (const side of [-1, 1]) canvas.drawLine(x + side * 0.1 * size, y + 0.32 * size, x + side * 0.08 * size, y + 0.52 * size, rope);
  clay(scene, block(x - 0.1 * size, y + 0.5 * size, 0.2 * size, 0.15 * size, 2), '#B98451');
  lamp(x, y + 0.3 * size, 0.75 * size, '#FFB25C');
}

export function streetLamp(scene: Scene, x: number, y: number, size: number) {
  const { canvas, tone, lamp } = scene;
  ground(scene, x + 2, y, 0.16 * size);
  canvas.drawLine(x, y, x, y - size, line(tone('#3C4A58'), 0.045 * size));
  clay(scene, block(x - 0.07 * size, y - 0.08 * size, 0.14 * size, 0.08 * size, 2), '#3C4A58');
  clay(scene, shape(`M${x - 0.1 * size} ${y - 1.2 * size} h${0.2 * size} l${-0.04 * size} ${0.2 * size} h${-0.12 * size}Z`), '#FFF0C8');
  clay(scene, shape(`M${x - 0.13 * size} ${y - 1.19 * size} q${0.13 * size} ${-0.14 * size} ${0.26 * size} 0Z`), '#3C4A58');
  lamp(x, y - 1.1 * size, 0.85 * size);
}

/** A fence from one side to another. */
export function fence({ canvas, tone }: Scene, y: number, high: number, ink: Ink, from = -6, to = 340) {
  const light = mix(channels(ink), WHITE, 0.4);
  const post = across(
    [0, y - high],
    [0, y],
    [
      [0, tone(light)],
      [1, tone(ink)],
    ],
  );
  for (const up of [0.72, 0.3]) canvas.drawRect({ x: from, y: y - up * high, width: to - from, height: 0.11 * high }, fill(tone(ink)));
  for (let x = from; x < to; x += 0.62 * high)
    canvas.drawPath(
      shape(`M${x} ${y} V${y - 0.9 * high} L${x + 0.12 * high} ${y - high} L${x + 0.24 * high} ${y - 0.9 * high} V${y}Z`),
      post,
    );
}

/** A mountain with snow on its top. */
export function mountain(scene: Scene, x: number, y: number, width: number, height: number, ink: Ink, snow = 0.34) {
  const { canvas, tone } = scene;
  const top = y - height;
  const outline = shape(
    `M${x - width / 2} ${y} Q${x - 0.2 * width} ${y - 0.42 * height} ${x - 0.05 * width} ${top + 0.04 * height} Q${x} ${top - 0.03 * height} ${x + 0.05 * width} ${top + 0.05 * height} Q${x + 0.22 * width} ${y - 0.46 * height} ${x + width / 2} ${y}Z`,
  );
  clay(scene, outline, ink, 0.8);
  inside(canvas, outline, () => {
    canvas.drawPath(
      shape(
        `M${x} ${top - 4} Q${x + 0.04 * width} ${y - 0.7 * height} ${x - 0.02 * width} ${y - 0.45 * height} T${x + 0.06 * width} ${y} H${x + width} V${top}Z`,
      ),
      fill(tone('#2E3566'), 0.2),
    );
    if (!snow) return;
    const low = top + snow * height;
    const [w, d] = [0.05 * width, 0.1 * height];
    clay(
      scene,
      shape(
        `M${x - 6 * w} ${top - 9} H${x + 6 * w} V${low - d} L${x + 2.4 * w} ${low - 0.6 * d} L${x + 1.5 * w} ${low + 0.5 * d} L${x + 0.6 * w} ${low - 0.5 * d} L${x - 0.4 * w} ${low + 0.8 * d} L${x - 1.3 * w} ${low - 0.4 * d} L${x - 2.2 * w} ${low + 0.3 * d} L${x - 3.4 * w} ${low - d} L${x - 6 * w} ${low - d}Z`,
      ),
      '#F7FBFF',
      0.5,
    );
    canvas.drawPath(
      shape(`M${x} ${top - 4} Q${x + 0.04 * width} ${y - 0.7 * height} ${x - 0.02 * width} ${y - 0.45 * height} H${x + width} V${top}Z`),
      fill(tone('#5A6DA8'), 0.2),
    );
  });
}
