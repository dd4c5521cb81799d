/*
 * Drives the pan handlers of `useReveal` by hand and checks what the screen hears and which
 * renders keep the progress.
 */
import type { SkPath } from '@shopify/react-native-skia';
import { renderHook } from '../hook.testing';
import { type RevealOptions, useReveal } from './reveal';

const AREA = { width: 360, height: 480 };

function newReveal(options?: () => Partial<RevealOptions>) {
  const heard: string[] = [];
  // `options` is called at each render and spread last, so a test can change a value and render
  // again.
  const screen = renderHook(() =>
    useReveal({
      ...AREA,
      brush: 40,
      onProgress: (share) => heard.push(share.toFixed(2)),
      onComplete: () => heard.push('complete'),
      onStroke: () => heard.push('stroke'),
      ...options?.(),
    }),
  );
  type Touch = (event: { x: number; y: number }) => void;
  const { onBegin, onUpdate } = (screen.result.gesture as unknown as { handlers: Record<'onBegin' | 'onUpdate', Touch> }).handlers;
  /** Wipes in rows from the top, one sample at each end: a fast finger. */
  const wipe = async (height = AREA.height) => {
    onBegin({ x: 0, y: 0 });
    // The rows alternate in direction. One move of 360 is marked in 23 steps with a brush of 40,
    // or the middle would stay covered.
    for (let y = 0; y <= height; y += 50) for (const x of [0, AREA.width]) onUpdate({ x: y % 100 ? AREA.width - x : x, y });
    await new Promise(process.nextTick); // the screen hears of it on its own thread
  };
  return { screen, reveal: screen.result, heard, wipe };
}

test('a cover that is wiped away tells its end once', async () => {
  const { reveal, heard, wipe } = newReveal();
  await wipe(100);
  expect(reveal.progress.value).toBeGreaterThan(0.2);
  // Rows at 0, 50 and 100 with a radius of 40 reach down to 140 of 480, about 0.29.
  expect(reveal.progress.value).toBeLessThan(0.3);
  await wipe();
  expect(reveal.progress.value).toBe(1);
  // The move that crosses the threshold still draws its line, so a stroke may be heard after the
  // end.
  expect(heard.slice(heard.indexOf('1.00')).filter((word) => word !== 'stroke')).toEqual(['1.00', 'complete']);

  // Emptied in place, because the callbacks hold this very array.
  heard.length = 0;
  await wipe();
  reveal.finish();
  expect(heard).toEqual([]);

  reveal.reset();
  expect(reveal.progress.value).toBe(0);
  reveal.finish();
  expect(heard).toEqual(['1.00', 'complete']);
});

test('another brush goes on where the last one was', async () => {
  let brush = 40;
  const { screen, reveal, wipe } = newReveal(() => ({ brush }));
  await wipe(100);
  const { value } = reveal.progress;
  brush = 20;
  screen.rerender(undefined);
  // The margin stays that of the first brush; if it followed, `reset` would change and its effect
  // would clear the cover.
  expect(reveal.progress.value).toBe(value);
});

test('a region that is made anew at each render keeps what was wiped', async () => {
  const { screen, reveal, wipe } = newReveal(() => ({ region: { contains: (x: number) => x < 180 } as unknown as SkPath }));
  await wipe(100);
  const { value } = reveal.progress;
  // Rules out 0, which a cleared cover would also keep.
  expect(value).toBeGreaterThan(0.2);
  screen.rerender(undefined);
  expect(reveal.progress.value).toBe(value);
});
