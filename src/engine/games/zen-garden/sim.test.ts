import { rng } from '@/kit/numbers/random';
import { leave, move, takeTool, tapCandle, touch } from './hands';
import { help } from './help';
import { addMark, enter, type Kept, NEW_GARDEN, tidy } from './kept';
import { lampOn } from './lights';
import { type Mark, packMark, unpackMark } from './marks';
import { resting, stepGarden } from './sim';
import { TOOL_NAMES, TOOLS } from './tools';
import { type Garden, type GardenEvent, newGarden, type Place } from './world';

const PLACE: Place = {
  left: 20,
  top: 80,
  width: 364,
  height: 690,
  rack: TOOL_NAMES.map((_, n) => ({ x: 50 + 100 * n, y: 820 })),
  still: false,
};
const HOUR = 3_600_000;

/** Draws a finger through the garden, in places of the sand, and gives what happened. */
function stroke(garden: Garden, ...way: [x: number, y: number][]): GardenEvent[] {
  const at = ([x, y]: [number, number]) => [x + PLACE.left, y + PLACE.top] as const;
  touch(garden, 1, ...at(way[0]));
  for (const [n, [toX, toY]] of way.entries()) {
    const [fromX, fromY] = way[Math.max(0, n - 1)];
    for (let step = 1; step <= 12; step++) {
      move(garden, 1, ...at([fromX + ((toX - fromX) * step) / 12, fromY + ((toY - fromY) * step) / 12]));
      stepGarden(garden, 1 / 60);
    }
  }
  leave(garden, 1);
  return garden.events.splice(0);
}

test('whatever the hand does, the rake stays within the frame and off the stones', () => {
  const random = rng(4);
  const garden = newGarden(PLACE);
  let [rim, stones] = [Infinity, Infinity];
  for (let n = 0; n < 120; n++) {
    takeTool(garden, TOOL_NAMES[n % 4]);
    const half = TOOLS[garden.tool].width / 2;
    const place = (): [number, number] => [440 * random() - 40, 690 * random()];
    for (const event of stroke(garden, place(), place(), place())) {
      if (event.what !== 'mark' || event.mark.by !== garden.tool) continue;
      for (const { x, y, angle } of event.mark.poses) {
        const [wide, high] = [Math.abs(Math.sin(angle)) * half, Math.abs(Math.cos(angle)) * half];
        rim = Math.min(rim, x - wide, PLACE.width - x - wide, y - high, PLACE.height - y - high);
        for (const stone of garden.stones)
          stones = Math.min(stones, Math.hypot(x - stone.x, y - stone.y) - stone.radius - TOOLS[garden.tool].girth / 2);
      }
    }
  }
  expect(rim).toBeGreaterThan(-3);
  expect(stones).toBeGreaterThan(-4);
});

test('a trembling finger that rests leaves no marks and does not twist the tines', () => {
  const garden = newGarden(PLACE);
  touch(garden, 1, 60, 700);
  for (let y = 700; y > 500; y -= 8) move(garden, 1, 60, y);
  const { angle } = garden.rake;
  const tremble = (from: number) => {
    for (let n = from; n < from + 50; n++) move(garden, 1, 60 + 3 * Math.sin(n), 500 + 3 * Math.cos(2 * n));
    return { ...garden.rake };
  };
  const rested = tremble(0);
  expect(tremble(50)).toEqual(rested);
  expect(Math.abs(Math.sin(rested.angle - angle))).toBeLessThan(0.25);
});

test('a stone goes where it is carried, and beside another one if that lies there', () => {
  const garden = newGarden(PLACE);
  const [dark, pale] = garden.stones;
  stroke(garden, [dark.x, dark.y], [250, 380]);
  expect([dark.x, dark.y].map(Math.round)).toEqual([250, 380]);
  stroke(garden, [pale.x, pale.y], [252, 382]);
  expect(Math.hypot(pale.x - dark.x, pale.y - dark.y)).toBeGreaterThanOrEqual(pale.radius + dark.radius);
  for (let n = 0; n < 120 && !resting(garden); n++) stepGarden(garden, 1 / 60);
  expect(resting(garden)).toBe(true);
});

test('half of the sand in fresh lines completes the visit, and blossoms come down', () => {
  const garden = newGarden(PLACE);
  let lines = 0;
  while (!garden.events.some(({ what }) => what === 'half') && lines < 20) {
    help(garden, 'line');
    lines++;
  }
  expect(lines).toBeGreaterThan(3);
  expect(lines).toBeLessThan(9);
  expect(garden.petals.filter(({ fall }) => fall > 0)).toHaveLength(5);
});

test('what the board has smoothed no longer counts', () => {
  const garden = newGarden(PLACE);
  stroke(garden, [60, 640], [60, 100]);
  expect(garden.done).toBeGreaterThan(50);
  takeTool(garden, 'board');
  stroke(garden, [60, 680], [60, 20]);
  expect(garden.done).toBeLessThan(10);
  expect(garden.raked.cells.filter(Boolean)).toHaveLength(garden.done);
});

test('a tap on the candle lights it or puts it out, which takes a moment, and rakes nothing', () => {
  const garden = newGarden(PLACE);
  const { x, y } = lampOn(garden);
  for (const burns of [true, false]) {
    const events = stroke(garden, [x, y], [x, y]);
    expect(garden.burns).toBe(burns);
    expect(events.some(({ what }) => what === 'mark')).toBe(false);
    for (let n = 0; n < 60; n++) stepGarden(garden, 1 / 60);
    expect([garden.flame, resting(garden)]).toEqual([Number(burns), true]);
  }
  tapCandle(garden);
  expect(resting(garden)).toBe(false);
});

test('a rake sweeps petals over the rim', () => {
  const garden = newGarden(PLACE);
  garden.petals = [{ x: 60, y: 500, turn: 0, kind: 0, fall: 0 }];
  const events = stroke(garden, [60, 640], [60, 10]);
  expect(garden.petals).toEqual([]);
  expect(events).toContainEqual({ what: 'swept' });
});

describe('what is kept', () => {
  const mark: Mark = { by: 'rake', poses: [0, 4, 8].map((along) => ({ x: 30.25 + along, y: 600, angle: 1.5, along })) };

  test('a mark survives as a text', () => {
    const { by, poses } = unpackMark(packMark(mark)) ?? {};
    expect(by).toBe('rake');
    poses?.forEach((pose, n) => {
      expect(pose.x).toBeCloseTo(mark.poses[n].x, 1);
      expect(pose.angle).toBeCloseTo(1.5, 2);
      expect(pose.along).toBeCloseTo(4 * n, 1);
    });
    for (const text of ['', 'r', 'rubbish', 'x##########']) expect(unpackMark(text)).toBeUndefined();
  });

  test('evenings of raking do not pile up', () => {
    const random = rng(9);
    let { kept } = enter(NEW_GARDEN, PLACE, 1);
    let known = kept.marks.length;
    const garden = newGarden(PLACE, kept.things);
    for (let n = 0; n < 100; n++) {
      const place = (): [number, number] => [364 * random(), 690 * random()];
      for (const event of stroke(garden, place(), place(), place())) {
        if (event.what === 'mark') kept = addMark(kept, event.mark, event.on);
        if (event.what !== 'changed') continue;
        const next = tidy(kept, known);
        if (next !== kept) known = next.marks.length;
        kept = next;
      }
    }
    expect(JSON.stringify(kept).length).toBeLessThan(70_000);
  });

  test('a garden is found as it was left, and after some hours something small has happened', () => {
    const { kept } = enter(NEW_GARDEN, PLACE, 1);
    expect(enter(kept, PLACE, HOUR).kept).toEqual(kept);
    const later = enter(kept, PLACE, 20 * HOUR);
    expect(later.says).toBe('Blossoms have fallen.');
    expect(later.kept.things?.petals.length).toBeGreaterThan(kept.things?.petals.length ?? 0);
    const evenings = new Set<string>();
    let now: Kept = kept;
    for (let n = 2; n < 9; n++) {
      const next = enter(now, PLACE, n * 24 * HOUR);
      now = next.kept;
      evenings.add(next.says ?? '');
    }
    expect(evenings.size).toBe(5);
  });

  test('in another window its lines and stones keep their places', () => {
    const { kept } = enter(NEW_GARDEN, PLACE, 1);
    const small = { ...PLACE, width: 182, height: 345 };
    const there = enter({ ...kept, marks: [packMark(mark)] }, small, 2).kept;
    const pose = unpackMark(there.marks[0])?.poses[0];
    expect([pose?.x, pose?.y]).toEqual([15.25, 300]);
    expect(newGarden(small, there.things).stones[0].x).toBeCloseTo(newGarden(PLACE, kept.things).stones[0].x / 2, 0);
  });
});
