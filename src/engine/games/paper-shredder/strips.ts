import { clamp, hash01, rand } from '@/kit/numbers/random';
import { BOX, heapOf, KNOT, KNOTS, SHEET, STRIPS, type World } from './world';

/** Strips grow at their upper end, hang, swing, and fold where they meet the heap. */
export function hang(world: World, dt: number) {
  'worklet';
  const { x, y, lastX, lastY, motor, loose, mouse } = world;
  const free = loose >= 0;
  const count = world.down < 1 ? 0 : Math.min(KNOTS, Math.floor(world.down / KNOT) + 2);
  const rest = world.down - (count - 2) * KNOT;
  const width = SHEET.wide / STRIPS;
  const ground = BOX.floor - heapOf(world);
  const drag = Math.exp(-2.6 * dt);
  const shake = free ? 0 : 0.012 * motor;
  // she has one of them between her teeth
  const tugged = mouse.does === 'tugs' ? Math.round((mouse.x / 0.9 + SHEET.wide / 2) / width - 0.5) : -1;
  const tug = tugged < 0 ? 0 : 5200 * Math.max(0, Math.sin(13 * mouse.since)) * dt * dt;
  for (let strip = 0; strip < STRIPS; strip++) {
    const first = strip * KNOTS;
    const out = (strip + 0.5) * width - SHEET.wide / 2;
    const outX = out * 0.9;
    const curl = hash01(strip + 3) - 0.5;
    for (let k = 0; k < count; k++) {
      const i = first + k;
      if (k >= world.knots) {
        x[i] = outX + curl * 2;
        y[i] = BOX.top;
        lastX[i] = x[i];
        lastY[i] = y[i] - 1;
      }
      const vx = (x[i] - lastX[i]) * drag;
      const vy = (y[i] - lastY[i]) * drag;
      lastX[i] = x[i];
      lastY[i] = y[i];
      // paper remembers that it was bent, each strip in its own way
      const bend = 330 * curl * Math.sin(0.55 * k + 5 * curl + strip) + 40 * Math.sin(2.1 * world.time + strip);
      x[i] += vx + bend * dt * dt;
      y[i] += vy + 950 * dt * dt;
      if (k < 3 && strip === tugged) {
        x[i] += 0.7 * tug;
        y[i] += tug;
      }
    }
    for (let turn = 0; turn < 3; turn++) {
      for (let k = count - 1; k >= 0; k--) {
        const i = first + k;
        if (k === count - 1 && !free) {
          x[i] = outX + shake * (rand(world) - 0.5);
          y[i] = BOX.top;
        }
        if (k < count - 1) {
          const long = k === count - 2 && !free ? Math.max(1, rest) : KNOT;
          const dx = x[i] - x[i + 1];
          const dy = y[i] - y[i + 1];
          const far = Math.sqrt(dx * dx + dy * dy) + 0.01;
          const pull = (far - long) / far;
          const share = k === count - 2 && !free ? 1 : 0.5;
          x[i] -= dx * pull * share;
          y[i] -= dy * pull * share;
          x[i + 1] += dx * pull * (1 - share);
          y[i + 1] += dy * pull * (1 - share);
        }
        // stiff enough not to fold flat
        if (k < count - 2) {
          const dx = x[i] - x[i + 2];
          const dy = y[i] - y[i + 2];
          const far = Math.sqrt(dx * dx + dy * dy) + 0.01;
          if (far < 1.8 * KNOT) {
            const push = (0.3 * (1.8 * KNOT - far)) / far;
            x[i] += dx * push;
            y[i] += dy * push;
            x[i + 2] -= dx * push;
            y[i + 2] -= dy * push;
          }
        }
        const floor = ground - 5 * Math.abs(Math.sin(1.9 * strip + 0.7 * k)) - 0.3 * k;
        if (y[i] > floor) {
          y[i] = floor;
          lastX[i] += (x[i] - lastX[i]) * 0.35;
          // what lies pushes the next aside
          x[i] += (strip % 2 ? 1 : -1) * 0.05 * (k % 5);
        }
        x[i] = clamp(x[i], -BOX.half, BOX.half);
      }
    }
  }
  world.knots = count;
}
