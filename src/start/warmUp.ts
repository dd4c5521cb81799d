import { bootGodot, deviceTier, initAudio } from '@/kit';

/** Starts the audio graph and the game engine when the phone has nothing better to do, so that the first sound and game come at once. */
export function warmUp() {
  let idle: number | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const startIn = (ms: number) => {
    timer = setTimeout(() => {
      idle = requestIdleCallback(
        () => {
          initAudio();
          bootGodot();
        },
        { timeout: 2_000 },
      );
    }, ms);
  };
  const slow = deviceTier() === 'low';
  const frame = slow ? requestAnimationFrame(() => startIn(4_000)) : 0;
  if (!slow) startIn(2_500);
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
    if (idle !== undefined) cancelIdleCallback(idle); // a phone fails at anything but a handle that it gave
  };
}
