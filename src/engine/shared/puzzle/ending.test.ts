import { renderHook } from '@/kit/hook.testing';
import { useEnding } from './ending';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

type Solved = { done: boolean; asked: boolean };

function puzzle(begin: Solved) {
  const screen = renderHook(({ done, asked }: Solved) => useEnding(done, asked), begin);
  const wait = (ms: number) => screen.act(() => void jest.advanceTimersByTime(ms));
  return { act: screen.act, ending: () => screen.result, wait, becomes: screen.rerender };
}

test.each([
  { when: 'it plays too long', asked: false, ms: 5000 },
  { when: 'nobody does what it asks for', asked: true, ms: 8000 },
])('a way on is offered although an ending does not stand, when $when', ({ asked, ms }) => {
  const { ending, wait, becomes } = puzzle({ done: false, asked: false });
  wait(20_000);
  expect(ending().offered).toBe(false);
  becomes({ done: true, asked });
  wait(ms - 100);
  expect(ending().offered).toBe(false);
  wait(100);
  expect(ending().offered).toBe(true);
});

test('a tap hurries an ending, but not the one that was meant for the last move', () => {
  const { ending, wait, becomes, act } = puzzle({ done: false, asked: false });
  becomes({ done: true, asked: false });
  wait(300);
  act(() => ending().touches.onPointerDown());
  expect(ending().offered).toBe(false);
  wait(1500);
  act(() => ending().touches.onPointerDown());
  expect(ending().offered).toBe(true);
});

test('nothing is offered while one more ending is under way, nor on the next puzzle', () => {
  const { ending, becomes, act } = puzzle({ done: true, asked: false });
  expect(ending().offered).toBe(true); // found as it stood
  act(() => ending().stands(false));
  expect(ending().offered).toBe(false);
  act(() => ending().stands(true));
  expect(ending().offered).toBe(true);
  act(() => ending().begin());
  becomes({ done: false, asked: false });
  expect(ending().offered).toBe(false);
});
