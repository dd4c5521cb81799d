import { eyeBetween, floorAt, scaleAt, seenFrom } from './eye';

const FAR = { z: 0, y: 300, scale: 180 };
const NEAR = { z: 5, y: 820, scale: 340 };
const eye = eyeBetween(206, FAR, NEAR);

test('an eye sees two places of the floor where they shall be, and a metre as long as it shall be there', () => {
  for (const { z, y, scale } of [FAR, NEAR]) {
    expect(scaleAt(eye, z)).toBeCloseTo(scale, 6);
    expect(seenFrom(eye, 0, 0, z)[1]).toBeCloseTo(y, 6);
  }
});

test('a finger touches the place of the floor that is seen there', () => {
  for (const [x, z] of [
    [0, 0],
    [-0.7, 2],
    [0.4, 4.8],
  ]) {
    const [px, py] = seenFrom(eye, x, 0, z);
    const [fx, fz] = floorAt(eye, px, py);
    expect(fx).toBeCloseTo(x, 6);
    expect(fz).toBeCloseTo(z, 6);
  }
});
