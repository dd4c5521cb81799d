import { leavePan, movePan, newPan, stepPan, touchPan } from './pan';

test.each([
  { way: 'inwards', from: [110, 0], to: [-140, 0] },
  { way: 'outwards', from: [110, 0], to: [190, 0] },
  { way: 'up from its upper edge', from: [0, -125], to: [0, -260] },
  { way: 'along its edge', from: [120, 0], to: [120, 160] },
  { way: 'from its middle', from: [0, 0], to: [90, -170] },
])('soaked, what has burnt comes off when it is pulled $way', ({ from, to }) => {
  const pan = newPan(1);
  for (let pull = 0; pull < 2 && pan.off === 0; pull++) {
    touchPan(pan, 1, from[0], from[1]);
    for (let n = 1; n <= 60; n++) {
      movePan(pan, 1, from[0] + ((to[0] - from[0]) * n) / 60, from[1] + ((to[1] - from[1]) * n) / 60);
      stepPan(pan, 1 / 60);
    }
    for (let n = 0; n < 30; n++) stepPan(pan, 1 / 60);
    leavePan(pan, 1);
  }
  expect(pan.off).toBeGreaterThan(0);
});
