/*
 * Plays the garden without a screen: a finger touches, moves and leaves, `stepGarden` lets time
 * pass, and the tests look at the state and at the events that were queued. Most of them go
 * through `stroke`, which empties that queue, so its result holds what has happened since it was
 * last emptied. The last group follows marks and things through packing, tidying and reopening,
 * with the time given as a number, so no clock is needed.
 */
import { rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { leave, move, tapCandle, touch } from './hands';
import { help } from './help';
import { addMark, enter, isUntidy, type Kept, NEW_GARDEN, openGarden, tidy } from './kept';
import { lampOn } from './lights';
import { type Mark, packMark, unpackMark } from './marks';
import { placesIn } from './places';
import { takeTool } from './raking';
import { resting, stepGarden } from './sim';
import { TOOL_NAMES, TOOLS } from './tools';
import { type Garden, type GardenEvent, newGarden, type Place } from './world';

/**
 * Gives a tray 364 points wide and 727.5 high, with its corner at (24, 80) in the window. The
 * numbers in the tests below rest on this size.
 */
const PLACE: Place = placesIn({ width: 412, height: 915, top: 60, bottom: 915, still: false });
const HOUR = 3_600_000;

/** Draws a finger through the garden, in places of the sand, and gives what happened. */
function stroke(garden: Garden, ...way: [x: number, y: number][]): GardenEvent[] {
  // Hands are given in places of the window, while stones, petals and poses are in places of the
  // sand.
  const at = ([x, y]: [number, number]) => [x + garden.left, y + garden.top] as const;
  touch(garden, 1, ...at(way[0]));
  // The first place is its own start, so the finger makes twelve moves on the spot before it sets
  // off. Two equal places are thus a tap that is held for 24 frames.
  for (const [n, [toX, toY]] of way.entries()) {
    const [fromX, fromY] = way[Math.max(0, n - 1)];
    for (let step = 1; step <= 12; step++) {
      move(garden, 1, ...at([fromX + ((toX - fromX) * step) / 12, fromY + ((toY - fromY) * step) / 12]));
      stepGarden(garden, 1 / 60);
    }
  }
  leave(garden, 1);
  while (garden.to) stepGarden(garden, 1 / 60); // it runs on to the rim
  // Takes the events out of the queue, so that the next stroke does not give them again.
  return garden.events.splice(0);
}

test.each([
  { window: 'a small phone', width: 360, height: 640 },
  { window: 'a wide tablet', width: 1280, height: 800 },
])('on $window each thing is where the finger finds it', ({ width, height }) => {
  const place = placesIn({ width, height, top: 60, bottom: height - 10, still: false });
  const garden = newGarden(place);
  const tap = (x: number, y: number) => {
    touch(garden, 1, x, y);
    leave(garden, 1);
  };
  tap(place.rack[2].x, place.rack[2].y + 8);
  expect(garden.tool).toBe('fine');
  tap(place.left + place.width - 3, place.top + 3);
  expect(garden.burns).toBe(true);

  const stone = garden.stones[3];
  // Held 8 points beside its middle, the stone must keep that distance to the finger and not jump
  // under it.
  touch(garden, 1, place.left + stone.x + 8, place.top + stone.y);
  move(garden, 1, place.left + 0.2 * place.width, place.top + 0.55 * place.height);
  expect([stone.x + 8, stone.y].map(Math.round)).toEqual([0.2 * place.width, 0.55 * place.height].map(Math.round));
  leave(garden, 1);

  // The tines stand a thumb's width above the finger.
  garden.stones = [];
  touch(garden, 1, place.left + 0.3 * place.width, place.top + 0.5 * place.height);
  // The last of the 40 moves is at 0.3 + 0.39 = 0.69 of the width. The rake trails by its pole of
  // 8 points, which the limit of 12 allows for.
  for (let n = 0; n < 40; n++) move(garden, 1, place.left + (0.3 + 0.01 * n) * place.width, place.top + 0.5 * place.height);
  expect(Math.abs(garden.rake.x - 0.69 * place.width)).toBeLessThan(12);
  expect(Math.abs(garden.rake.y + 54 - 0.5 * place.height)).toBeLessThan(12);
});

test('careless lines lie side by side, from rim to rim', () => {
  const garden = newGarden(PLACE);
  garden.stones = [];
  // The finger's lines are 66 points apart where they begin and 62 where they end. They start 40
  // points from the rim, which is near enough to begin at it, and stop 64 short of the other one,
  // so the rake has to run on by itself.
  const ways = [0, 1, 2].map((line) =>
    stroke(garden, [40, 200 + 66 * line], [300, 206 + 62 * line]).flatMap((event) =>
      event.what === 'mark' && event.mark.by === 'rake' ? event.mark.poses : [],
    ),
  );
  for (const way of ways) {
    expect(way[0].x).toBeLessThan(9);
    expect(way[way.length - 1].x).toBeGreaterThan(PLACE.width - 9);
  }
  const middle = ways.map((way) => way.find(({ x }) => x > 180)?.y ?? 0);
  // A precision of -1 allows a difference of up to 5 points.
  expect(middle[1] - middle[0]).toBeCloseTo(TOOLS.rake.width, -1);
  expect(Math.abs(middle[2] - middle[1] - TOOLS.rake.width)).toBeLessThan(2);
});

test('whatever the hand does, the rake stays within the frame and off the stones', () => {
  const random = rng(4);
  const garden = newGarden(PLACE);
  let [rim, stones] = [Infinity, Infinity];
  for (let n = 0; n < 120; n++) {
    takeTool(garden, TOOL_NAMES[n % 4]);
    const half = TOOLS[garden.tool].width / 2;
    // From -40 to 400 across, so the finger also leaves the tray on both sides. The seed makes the
    // 120 strokes the same on each run.
    const place = (): [number, number] => [440 * random() - 40, 690 * random()];
    for (const event of stroke(garden, place(), place(), place())) {
      if (event.what !== 'mark' || event.mark.by !== garden.tool) continue;
      for (const { x, y, angle } of event.mark.poses) {
        // How far the turned head reaches to the side and up: at angle 0 it stands upright and
        // reaches half its width up and down, but nothing sideways.
        const [wide, high] = [Math.abs(Math.sin(angle)) * half, Math.abs(Math.cos(angle)) * half];
        rim = Math.min(rim, x - wide, PLACE.width - x - wide, y - high, PLACE.height - y - high);
        for (const stone of garden.stones)
          stones = Math.min(stones, Math.hypot(x - stone.x, y - stone.y) - stone.radius - TOOLS[garden.tool].girth / 2);
      }
    }
  }
  // Both are the smallest gaps found, and below zero means an overlap.
  expect(rim).toBeGreaterThan(-3);
  expect(stones).toBeGreaterThan(-4);
});

test.each([
  { finger: 'stays', frames: 20 },
  { finger: 'lifts at once', frames: 0 },
])('after a leap the rake is drawn all the way, also if the finger $finger', ({ frames }) => {
  const garden = newGarden(PLACE);
  garden.stones = [];
  const [x, top] = [PLACE.left + 60, PLACE.top];
  touch(garden, 1, x, top + 100);
  move(garden, 1, x, top + 600);
  // One frame has time for 30 steps of 4 points, so a leap of 500 points cannot be done in one go.
  expect(garden.rake.y).toBeLessThan(200);
  for (let n = 0; n < frames; n++) stepGarden(garden, 1 / 60);
  leave(garden, 1);
  // The finger at 600 wants the tines at 546, and the pole keeps them 8 points behind, at 538.
  // With no frames in between, letting go has to catch up on all of it.
  expect(garden.rake.y).toBeGreaterThan(530);
});

test('a trembling finger that rests leaves no marks and does not twist the tines', () => {
  const garden = newGarden(PLACE);
  touch(garden, 1, 60, 700);
  for (let y = 700; y > 500; y -= 8) move(garden, 1, 60, y);
  const { angle } = garden.rake;
  const tremble = (from: number) => {
    // The finger stays within 3 points of its resting place each way, and goes on with other
    // values of `n` the second time. The first round may still draw the rake up; after that
    // nothing at all may change.
    for (let n = from; n < from + 50; n++) move(garden, 1, 60 + 3 * Math.sin(n), 500 + 3 * Math.cos(2 * n));
    return { ...garden.rake };
  };
  const rested = tremble(0);
  expect(tremble(50)).toEqual(rested);
  // The sine makes half a turn count as none, since to and fro is the same to a rake.
  expect(Math.abs(Math.sin(rested.angle - angle))).toBeLessThan(0.25);
});

test('a stone goes where it is carried, and beside another one if that lies there', () => {
  const garden = newGarden(PLACE);
  const [dark, pale] = garden.stones;
  stroke(garden, [dark.x, dark.y], [250, 380]);
  expect([dark.x, dark.y].map(Math.round)).toEqual([250, 380]);
  // Set down less than 3 points from the middle of the first stone, so it has to give way by
  // itself.
  stroke(garden, [pale.x, pale.y], [252, 382]);
  expect(Math.hypot(pale.x - dark.x, pale.y - dark.y)).toBeGreaterThanOrEqual(pale.radius + dark.radius);
  settle(garden, stepGarden, resting, 4);
});

test('for each half of the sand in fresh lines a sparrow sits down, and when no stone is free they all fly', () => {
  const garden = newGarden(PLACE);
  const rakeHalf = () => {
    for (let lines = 1; lines < 20; lines++) {
      help(garden, 'line');
      // `judge` sets `shine` when half of the cells are fresh. It must be undefined again before
      // the next count, so the garden is settled after each half.
      if (garden.shine !== undefined) return lines;
    }
    // No half was reached: 0 fails the check that it takes more than three lines.
    return 0;
  };
  for (let many = 1; many <= 5; many++) {
    const lines = rakeHalf();
    expect([lines > 3, lines < 9]).toEqual([true, true]);
    const happened = settle(garden, stepGarden, resting);
    expect(happened.some(({ what }) => what === 'sits')).toBe(true);
    expect(garden.birds.map(({ x, y }) => garden.stones.findIndex((stone) => stone.x === x && stone.y === y)).sort()).toHaveLength(many);
  }
  const { kept } = garden.events.findLast((event) => event.what === 'changed') ?? {};
  // If a `changed` event is still in the queue, a garden made from its things must have all five
  // birds again. Without one, a new garden has none.
  expect(newGarden(PLACE, kept?.things).birds).toHaveLength(kept ? 5 : 0);
  const { x, y } = garden.stones[0];
  expect(stroke(garden, [x, y], [x, y])).toContainEqual({ what: 'sings', stone: 0 });
  // The sixth half finds a sparrow on each stone.
  rakeHalf();
  settle(garden, stepGarden, resting);
  expect(garden.birds).toEqual([]);
});

test('let go, the rake returns to its place, and the next touch fetches it', () => {
  const garden = openGarden(NEW_GARDEN, PLACE, false, 1);
  live(garden, stepGarden, 9);
  expect(garden.home).toBe(0); // it is offered
  stroke(garden, [60, 640], [60, 300]);
  settle(garden, stepGarden, resting);
  // `home` is 1 when the tool has its place on the table, and 0 when it is out in the garden.
  expect(garden.home).toBe(1);
  touch(garden, 1, PLACE.left + 200, PLACE.top + 400);
  expect(garden.home).toBe(0);
});

test('what the board has smoothed no longer counts', () => {
  const garden = newGarden(PLACE);
  stroke(garden, [60, 640], [60, 100]);
  expect(garden.done).toBeGreaterThan(50);
  takeTool(garden, 'board');
  // Longer at both ends than the raked line, so the board passes over the whole of it.
  stroke(garden, [60, 680], [60, 20]);
  expect(garden.done).toBeLessThan(10);
  // `done` is counted up and down along the way, and must agree with the cells that are really
  // marked.
  expect(garden.raked.cells.filter(Boolean)).toHaveLength(garden.done);
});

test('a tap on the candle lights it or puts it out, which takes a moment, and rakes nothing', () => {
  const garden = newGarden(PLACE);
  const { x, y } = lampOn(garden);
  for (const burns of [true, false]) {
    const events = stroke(garden, [x, y], [x, y]);
    expect(garden.burns).toBe(burns);
    expect(events.some(({ what }) => what === 'mark')).toBe(false);
    settle(garden, stepGarden, resting, 4);
    expect(garden.flame).toBe(Number(burns));
  }
  tapCandle(garden);
  // `burns` changes at once but the flame follows slowly, so the garden may not rest yet.
  expect(resting(garden)).toBe(false);
});

test('a rake sweeps petals over the rim', () => {
  const garden = newGarden(PLACE);
  // The head pushes a petal 9 points ahead of itself. It stops about 4 points from the upper rim,
  // so the petal ends up beyond it and is dropped.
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
      // Packing may round: a place may be off by less than 0.05, and an angle by less than 0.005.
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
        // `known` is the number of marks after the last tidying. This is asked only at `changed`,
        // which comes after the marks of the stroke, so they are all in `kept` by then.
        if (!isUntidy(kept, known)) continue;
        kept = conclude(tidy(kept))(kept);
        known = kept.marks.length;
      }
    }
    expect(JSON.stringify(kept).length).toBeLessThan(70_000);
  });

  test('a garden is found as it was left, and after some hours something small has happened', () => {
    const { kept } = enter(NEW_GARDEN, PLACE, 1);
    // After one hour nothing may differ, not even in the marks.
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
    // Seven visits, a day apart, give five different texts, so some of them come again.
    expect(evenings.size).toBe(5);
  });

  test('in another window its lines and stones keep their places', () => {
    const { kept } = enter(NEW_GARDEN, PLACE, 1);
    const small = { ...PLACE, width: PLACE.width / 2, height: PLACE.height / 2 };
    const there = enter({ ...kept, marks: [packMark(mark)] }, small, 2).kept;
    const pose = unpackMark(there.marks[0])?.poses[0];
    // Half of 30.25 is 15.125, which comes back from the packed text as 15.25.
    expect([pose?.x, pose?.y]).toEqual([15.25, 300]);
    expect(newGarden(small, there.things).stones[0].x).toBeCloseTo(newGarden(PLACE, kept.things).stones[0].x / 2, 0);
  });
});
