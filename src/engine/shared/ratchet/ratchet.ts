/** Teeth that run past a catch. */
export type Ratchet = {
  /** In teeth. */
  at: number;
  /** Teeth a second, of late. */
  pace: number;
};

export const newRatchet = (): Ratchet => ({ at: 0, pace: 0 });

/** Seconds over which the pace is taken. */
const LATELY = 0.06;

/** Moves it on by some teeth, or a part of one, and gives how many have passed. Call it at every frame, so that the pace is right. */
export function run(ratchet: Ratchet, teeth: number, dt: number) {
  'worklet';
  const passed = Math.abs(Math.floor(ratchet.at + teeth) - Math.floor(ratchet.at));
  ratchet.at += teeth;
  ratchet.pace += (Math.abs(teeth) / dt - ratchet.pace) * (1 - Math.exp(-dt / LATELY));
  return passed;
}
