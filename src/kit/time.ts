/**
 * Timing helpers that stand still: no timer is started, so the stopwatch reads 0 and the countdown
 * keeps its whole `totalMs`, whatever is called on them.
 */
export const formatTime = (ms: number) => String(ms);

export function useInterval(_callback: () => void, _delay?: number | null) {}

export type Stopwatch = { ms: number; running: boolean; start(): void; pause(): void; reset(run?: boolean): void };

export const useStopwatch = (_autoStart = false): Stopwatch => ({ ms: 0, running: false, start() {}, pause() {}, reset() {} });

export const useCountdown = (totalMs: number, _onDone?: () => void): Omit<Stopwatch, 'ms'> & { left: number; progress: number } => ({
  left: totalMs,
  progress: 0,
  running: false,
  start() {},
  pause() {},
  reset() {},
});
