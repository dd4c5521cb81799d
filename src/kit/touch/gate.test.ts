/*
 * Asks a 70 ms gate every 16 ms, so every fifth call passes, 80 ms after the one before.
 */
import { createGate } from './gate';

test('a gate lets through what comes late enough after the last that passed, even if the phone is set back', () => {
  jest.useFakeTimers();
  const gate = createGate();
  const passed: number[] = [];
  for (let ms = 0; ms <= 300; ms += 16) {
    if (gate.pass(70)) passed.push(ms);
    if (ms === 96) jest.setSystemTime(Date.now() - 3_600_000);
    jest.advanceTimersByTime(16);
  }
  expect(passed).toEqual([0, 80, 160, 240]);
  // It is now 304, only 64 ms after the last pass.
  expect([gate.pass(100), gate.pass(0)]).toEqual([false, true]);
});
