/*
 * Checks the stepping that stands in for spinning when a screen reader is used.
 */
import { renderHook } from '@/kit/hook.testing';
import { useWheel } from './useWheel';
import { layoutOf } from './wheel';

test('screen readers go from one core feeling to the next, and back to the whole wheel', () => {
  const layout = layoutOf({ width: 400, height: 700 });
  const wheel = renderHook(() => useWheel(layout));
  const step = (by: 1 | -1) => {
    wheel.act(() => wheel.result.step(by));
    return wheel.result.selected?.name;
  };
  // From the whole wheel, forward enters at index 0 and back enters at the last core, so the steps
  // visit 0, 1, 0 and, wrapping round, the last.
  expect([step(1), step(1), step(-1), step(-1)]).toEqual(['Happy', 'Surprised', 'Happy', 'Sad']);
  wheel.act(() => wheel.result.zoomOut());
  expect([wheel.result.family, wheel.result.selected]).toEqual([undefined, undefined]);
  expect(step(-1)).toBe('Sad');
  wheel.unmount();
});
