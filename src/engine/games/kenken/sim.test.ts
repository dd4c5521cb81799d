import { rng } from '@/kit/numbers/random';
import { settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { GRADES, makePuzzle } from './maker';
import { layBoard, middleOf } from './places';
import { leave, newWorld, resting, show, slide, startChoir, stepWorld, touch } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 632 },
  { width: 412, height: 915, top: 56, bottom: 891 },
  { width: 1280, height: 800, top: 56, bottom: 800 },
];

describe.each(ROOMS)('in a window of $width × $height', (room) => {
  test.each(GRADES)('a board of the grade "%s" is filled with taps, and the birds sing their numbers', (grade) => {
    const { side, cages, solution } = conclude(makePuzzle(rng(5), grade));
    const places = layBoard(room, side);
    const { tray, frame, cell, toolsTop } = places;
    expect(places.x - frame).toBeGreaterThanOrEqual(0);
    expect(places.y - frame).toBeGreaterThan(room.top + 60); // room for a choir
    expect(places.y + side * cell + frame).toBeLessThan(tray.y - 0.6 * tray.size);
    expect(tray.y + 0.58 * tray.size).toBeLessThanOrEqual(toolsTop);
    expect(toolsTop + 60).toBeLessThanOrEqual(room.bottom);

    const none = solution.map(() => 0);
    const world = newWorld(
      places,
      cages.map((cage) => ({ ...cage, tint: 0 })),
      { cells: none, notes: none },
      false,
    );
    const tap = (x: number, y: number) => {
      touch(world, 1, x, y);
      leave(world, 1);
      stepWorld(world, 0.5);
    };
    solution.forEach((number, at) => {
      const { x, y } = middleOf(places, at);
      tap(x, y);
      tap(tray.x + (number - 0.5 - side / 2) * tray.pitch, tray.y);
    });
    expect(world.cells.map(({ number }) => number)).toEqual(solution);
    expect(world.cages.every(({ met, target, sum }) => met && sum === target)).toBe(true);
    const songs = [[], [0], [0, 1]].map((guests) => {
      world.guests = guests;
      startChoir(world, false);
      return settle(world, stepWorld, resting).flatMap((event) => (event.what === 'note' ? [event.cage] : []));
    });
    // Each sings its number, whatever the song; and no song is like another.
    for (const song of songs) expect(song).toHaveLength(cages.reduce((notes, { target }) => notes + target, 0));
    expect(new Set(songs.map(String)).size).toBe(songs.length);
    // A finger along the frame then plays the whole row once, and nobody begins the song anew.
    const y = places.y - frame - 12;
    touch(world, 1, places.x, y);
    for (let x = places.x; x < places.x + side * cell; x += 2) slide(world, 1, x, y);
    leave(world, 1);
    const played = settle(world, stepWorld, resting);
    expect(played.map((event) => event.what === 'note' && event.cage)).toEqual(cages.map((_, cage) => cage));
  });
});

test.each([30, 60, 120])('at %i steps a second a slide ends alike, and a crooked number sits straight when its like is gone', (rate) => {
  const places = layBoard(ROOMS[0], 4);
  const none = Array<number>(16).fill(0);
  const cages = [{ cells: [0, 1], target: 5, sign: '?', tint: 0 }];
  const world = newWorld(places, cages, { cells: none, notes: none }, false);
  const { x, y } = middleOf(places, 0);
  touch(world, 1, x, y);
  for (let step = 1; step <= 20; step++) {
    slide(world, 1, x, y - 0.042 * places.cell * step);
    stepWorld(world, 1 / rate);
  }
  leave(world, 1);
  expect(world.events.at(-1)).toEqual({ what: 'laid', cell: 0, number: 2 });
  // Sideways it does the same.
  touch(world, 1, x, y);
  slide(world, 1, x + 0.42 * places.cell, y);
  leave(world, 1);
  expect(world.events.at(-1)).toEqual({ what: 'laid', cell: 0, number: 3 });
  show(world, { cells: [2, 0, 2, ...none.slice(3)], notes: none });
  settle(world, stepWorld, resting, 20, rate);
  expect(world.cells[0].tilt.at).not.toBe(0);
  show(world, { cells: [2, 3, ...none.slice(2)], notes: none });
  settle(world, stepWorld, resting, 20, rate);
  expect(world.cells[0].tilt.at).toBe(0);
  expect(world.cages[0]).toMatchObject({ met: true, found: '+', out: { at: 1 } });
});
