import { useFrameCallback, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { leaveResult } from '../../inbox';

/** Leaves a sample of how smoothly a game runs, every few seconds. */
export function PerfSampler({ game, inbox, seconds }: { game: string; inbox: string; seconds: number }) {
  const sample = useSharedValue({ ms: 0, frames: 0, worst: 0 });
  const leave = (ms: number, frames: number, worst: number) =>
    leaveResult(inbox, { perf: game, fps: Math.round((frames * 10_000) / ms) / 10, worst_ms: Math.round(worst) });

  useFrameCallback(({ timeSincePreviousFrame }) => {
    if (!timeSincePreviousFrame || timeSincePreviousFrame > 1000) return; // back from the background
    const { ms, frames, worst } = sample.value;
    const next = { ms: ms + timeSincePreviousFrame, frames: frames + 1, worst: Math.max(worst, timeSincePreviousFrame) };
    const full = next.ms >= seconds * 1000;
    if (full) scheduleOnRN(leave, next.ms, next.frames, next.worst);
    sample.value = full ? { ms: 0, frames: 0, worst: 0 } : next;
  });
  return null;
}
