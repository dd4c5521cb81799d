import { live, settle } from '../../shared/stage/live.testing';
import { feed, leaveRain, moveRain, touchRain } from './hands';
import { insetAt, placeWindow } from './places';
import { FIRST, type Kept, LEAF, NOTHING, PETAL } from './showers';
import { keptDrops, rainAgain, resting, stepRain } from './sim';
import { newRain, type Rain, type RainEvent } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 100, bottom: 880, still: false },
  { width: 360, height: 640, top: 73, bottom: 617, still: false },
  { width: 900, height: 600, top: 70, bottom: 580, still: false },
];
const window = (kept: Partial<Kept> = {}, room = ROOMS[0]) => newRain({ ...FIRST, ...kept }, placeWindow(room), room.still);
const whatOf = (events: RainEvent[], what: string) => events.filter((event) => event.what === what);

/** Touches the glass, and waits until two drops set out. */
function begin(rain: Rain, rate = 60) {
  const { x, y } = rain.pane;
  touchRain(rain, 1, x + 0.5 * rain.pane.width, y + 0.5 * rain.pane.height);
  const events = live(rain, stepRain, 0.2, { rate });
  leaveRain(rain, 1);
  while (whatOf(events, 'race').length === 0) events.push(...live(rain, stepRain, 0.5, { rate }));
}

test.each([30, 60, 120])('at %i steps a second the drop that is fed wins, whichever it is', (rate) => {
  for (const favourite of [PETAL, LEAF]) {
    const rain = window();
    begin(rain, rate);
    const events: RainEvent[] = [];
    for (let seconds = 0; rain.sun === undefined && seconds < 40; seconds++) {
      feed(rain, favourite);
      events.push(...live(rain, stepRain, 1, { rate }));
    }
    expect(whatOf(events, 'won')).toMatchObject([{ carries: favourite, kept: { clear: true } }]);
  }
});

test.each(ROOMS)('in a window of $width × $height every shower ends, even if nobody helps, and then all is still', (room) => {
  const rain = window({}, room);
  for (let shower = 0; shower < 5; shower++) {
    begin(rain);
    let waited = 0;
    while (rain.sun === undefined && waited++ < 90) {
      live(rain, stepRain, 1);
      for (const { x, y, size } of rain.drops) {
        expect(x).toBeGreaterThan(insetAt(rain.pane, y) - size);
        expect(x).toBeLessThan(rain.pane.width - insetAt(rain.pane, y) + size);
        expect(y).toBeLessThan(rain.pane.height + 1);
      }
    }
    expect([rain.weather, rain.sun === undefined]).toEqual([rain.weather, false]);
    settle(rain, stepRain, resting, 90);
    rainAgain(rain);
    live(rain, stepRain, 4);
  }
  expect(rain.sill.length).toBeGreaterThan(5);
});

test('a drop comes along under a finger, drinks, and a race goes on after a reload', () => {
  const rain = window();
  const { pane } = rain;
  const large = rain.drops.reduce((one, other) => (other.size > one.size ? other : one));
  touchRain(rain, 1, pane.x + large.x, pane.y + large.y);
  live(rain, stepRain, 1, {
    each: (seconds) => moveRain(rain, 1, pane.x + pane.width * (0.5 + 0.3 * Math.sin(6 * seconds)), pane.y + 0.7 * pane.height),
  });
  expect(large.drunk).toBeGreaterThan(2);
  leaveRain(rain, 1);
  begin(rain);
  live(rain, stepRain, 3);
  const again = window({ drops: keptDrops(rain) }, ROOMS[1]);
  expect(again.drops.filter(({ carries }) => carries !== NOTHING)).toHaveLength(2);
  const events = live(again, stepRain, 60);
  expect(whatOf(events, 'won')).toHaveLength(1);
  // once one is down, both are on their way again, and that is kept as well
  const first = events.find((event) => event.what === 'down');
  const third = window(first?.kept);
  expect(third.drops.filter(({ carries }) => carries !== NOTHING)).toHaveLength(2);
  expect(whatOf(live(third, stepRain, 60), 'won')).toHaveLength(1);
});

test('what a finger has drawn is there again when the glass mists over', () => {
  const rain = window();
  const { pane } = rain;
  rain.drops = [];
  touchRain(rain, 1, pane.x + 100, pane.y + 300);
  live(rain, stepRain, 0.5, { each: (seconds) => moveRain(rain, 1, pane.x + 100 + 200 * seconds, pane.y + 300) });
  leaveRain(rain, 1);
  const { mist } = window({ lines: rain.lines });
  const at = (x: number, y: number) => mist.cells[4 * (Math.floor(y / mist.cell) * mist.cols + Math.floor(x / mist.cell))];
  expect(at(150, 300)).toBeGreaterThan(60);
  expect(at(150, 240)).toBe(0);
});

test('without a hand the rain stops after a while, and takes no more frames', () => {
  const rain = window();
  settle(rain, stepRain, resting, 120);
  expect(rain.sun).toBeUndefined();
});
