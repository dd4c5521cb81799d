import { settle } from '../../shared/stage/live.testing';
import { BAR, COLUMNS, soapLeft } from './bar';
import { layRoom } from './room';
import { leaveSoap, moveSoap, resting, stepSoap, touchSoap } from './sim';
import { keptSoap, NEW_SOAP, newSoap, type Soap, type SoapEvent } from './world';

const PLACE = { x: 0, y: 500, scale: 1 };
const FRAME = 1 / 60;

function live(soap: Soap, seconds: number) {
  const events: SoapEvent[] = [];
  for (let time = 0; time < seconds; time += FRAME) {
    stepSoap(soap, FRAME);
    events.push(...soap.events);
    soap.events = [];
  }
  return events;
}

/** A hand goes from one place to another, so far below the top of the soap. */
function stroke(soap: Soap, from: number, to: number, low: number, seconds = 0.5) {
  const y = PLACE.y - Math.max(...soap.heights) + low;
  const events: SoapEvent[] = [];
  touchSoap(soap, 1, from, y);
  for (let time = FRAME; time <= seconds; time += FRAME) {
    moveSoap(soap, 1, from + ((to - from) * time) / seconds, y);
    events.push(...live(soap, FRAME / 2));
  }
  moveSoap(soap, 1, to, y);
  leaveSoap(soap, 1);
  return [...events, ...live(soap, 1.5)];
}

const whole = (events: SoapEvent[]) => events.flatMap((event) => (event.what === 'whole' ? [event.thick] : []));

test('a bar takes about twenty-five strokes from either side, then what it hid is free, and a touch brings the next bar', () => {
  const soap = newSoap(NEW_SOAP, PLACE);
  let strokes = 0;
  const events: SoapEvent[] = [];
  for (; soap.phase === 'cutting' && strokes < 60; strokes++) {
    events.push(...(strokes % 2 ? stroke(soap, 10, 270, 70) : stroke(soap, 260, -10, 70)));
  }
  expect(strokes).toBeGreaterThan(18);
  expect(strokes).toBeLessThan(34);
  expect(whole(events)).toHaveLength(strokes);
  expect(soap.curls).toHaveLength(12); // the bar is never buried
  events.push(...live(soap, 6));
  expect(events.filter(({ what }) => what === 'free')).toHaveLength(1);
  expect(resting(soap)).toBe(true);
  expect(newSoap(keptSoap(soap), PLACE).phase).toBe('free');

  touchSoap(soap, 2, 100, 100);
  expect(keptSoap(soap)).toMatchObject({ ...NEW_SOAP, bar: 1, slits: [] }); // the thing stands there even if the game closes now
  live(soap, 2);
  expect(soap).toMatchObject({ bar: 1, phase: 'cutting', curls: [] });
  expect(soapLeft(soap.heights)).toBeGreaterThan(0.98);
});

test('the lower the hand begins, the thicker the curl; a very thin one tears in a hurry', () => {
  const soap = newSoap(NEW_SOAP, PLACE);
  const [thin] = whole(stroke(soap, 260, -10, -20, 2.5));
  const [middle] = whole(stroke(soap, 260, -10, 60));
  const [thick] = whole(stroke(soap, 260, -10, 140));
  expect(thin).toBeLessThan(1.3);
  expect(middle).toBeGreaterThan(2 * thin);
  expect(thick).toBeGreaterThan(1.5 * middle);
  const hurried = stroke(soap, 260, -10, -20, 0.2);
  expect(hurried.some(({ what }) => what === 'torn')).toBe(true);
  expect(whole(hurried)).toEqual([]);
});

test('a knife pressed down from above cuts the bar across, and the next strokes take it off in dice', () => {
  const soap = newSoap(NEW_SOAP, PLACE);
  const press = (x: number, from: number, to: number) => {
    touchSoap(soap, 1, x, from);
    for (let y = from; y <= to; y += 10) moveSoap(soap, 1, x, y);
    leaveSoap(soap, 1);
  };
  for (const x of [50, 100, 200, 202]) press(x, 330, 520); // the last finds the slit beside it
  press(230, 420, 520); // on the front a hand only aims
  expect(soap.slits.map(({ level }) => level)).toEqual([0, expect.any(Number), 0]);
  expect(soap.slits[1].level).toBeGreaterThan(40); // the thing inside stays whole
  live(soap, 1);
  expect(soap.slits.map(({ apart }) => apart)).toEqual([1, 1, 1]); // what is cut through parts, also above the thing
  const again = newSoap(JSON.parse(JSON.stringify(keptSoap(soap))), PLACE);
  expect(whole(stroke(again, 260, -10, 150))).toEqual([]);
  expect(again.curls.length).toBeGreaterThan(3);
  expect(again.curls.every(({ flat, thick }) => flat && thick > 15)).toBe(true);
  expect(newSoap(keptSoap(again), PLACE).curls.every(({ flat }) => flat)).toBe(true);
});

test('a curl that breaks off halfway leaves a step, which is still there at the next visit', () => {
  const soap = newSoap(NEW_SOAP, PLACE);
  stroke(soap, 260, 130, 80);
  const again = newSoap(JSON.parse(JSON.stringify(keptSoap(soap))), PLACE);
  for (const { heights, curls } of [soap, again]) {
    expect(heights[10]).toBe(BAR.high);
    expect(heights[COLUMNS - 10]).toBeLessThan(BAR.high - 4);
    expect(curls).toHaveLength(1);
  }
  // A hand that comes back without lifting cuts the other way.
  const before = again.heights[30];
  touchSoap(again, 1, 262, 420);
  for (const x of [200, 100, -5, 60, 160, 280]) {
    moveSoap(again, 1, x, 420);
    live(again, 0.3);
  }
  expect(again.curls).toHaveLength(3);
  expect(again.heights[30]).toBeLessThan(before - 6);
});

test('once it is loose a tap pulls out what is inside; before that, it only wriggles', () => {
  const soap = newSoap(NEW_SOAP, PLACE);
  const tap = () => {
    touchSoap(soap, 1, 145, PLACE.y - 80);
    leaveSoap(soap, 1);
    return live(soap, 0.1).map(({ what }) => what);
  };
  soap.heights.fill(60);
  expect(tap()).toContain('bump');
  for (let strokes = 0; !soap.loose && strokes < 20; strokes++) stroke(soap, 260, -10, 100);
  expect(soap.phase).toBe('cutting');
  expect(tap()).toContain('pulled');
  settle(soap, stepSoap, resting);
  expect(soap.phase).toBe('free');
});

test('the thinnest curl stays in front when the next bar comes, and at the next visit', () => {
  const soap = newSoap(NEW_SOAP, PLACE);
  const [thin] = whole(stroke(soap, 260, -10, -10, 2.5));
  stroke(soap, 260, -10, 60);
  expect([soap.finest?.curl.thick, soap.curls.length]).toEqual([thin, 1]);
  soap.heights.fill(0);
  soap.phase = 'free';
  soap.since = 1;
  touchSoap(soap, 1, 100, 100);
  live(soap, 3);
  const again = newSoap(JSON.parse(JSON.stringify(keptSoap(soap))), PLACE);
  expect(again).toMatchObject({ bar: 1, curls: [], finest: { bar: 0 } });
  expect(again.finest?.curl.thick).toBeCloseTo(thin, 0);
});

test.each([
  { window: 'a small phone', width: 360, height: 640 },
  { window: 'a wide tablet', width: 1280, height: 800 },
])('on $window the knife is where the finger is, and cuts from there', ({ width, height }) => {
  const { place } = layRoom({ width, height, top: 60, bottom: height - 10, still: false });
  const soap = newSoap(NEW_SOAP, place);
  const at = (x: number, up: number) => [place.x + x * place.scale, place.y - up * place.scale] as const;
  touchSoap(soap, 1, ...at(130, BAR.high - 40));
  expect(soap.knife.x).toBeCloseTo(130, 0);
  for (let x = 130; x >= 50; x -= 4) {
    moveSoap(soap, 1, ...at(x, BAR.high - 40));
    live(soap, FRAME);
  }
  live(soap, 0.3);
  expect(soap.knife.x).toBeCloseTo(50, 0);
  expect(soap.heights[22]).toBeLessThan(BAR.high - 1);
  expect([soap.heights[8], soap.heights[40]]).toEqual([BAR.high, BAR.high]);
});
