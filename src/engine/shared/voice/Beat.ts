/** So far may a told moment lie from the beat before the beat begins anew there: after a stall, a pause, or at another pace. */
const LOST = 0.09;
/** Of what is told, so much counts: frames and messages come unevenly, the beat must not. */
const TRUST = 0.08;

/**
 * Steps that sound as evenly as the audio clock runs, though they are told by frames, a little ahead and never quite in time:
 *
 *     const { after, late } = beat.next(context.currentTime, event.after, secondsOfAStep);
 *     voice.ring(pitch, { after });
 *
 * `late` is by how much the picture lags behind the sound, in seconds. A hand that draws the beat should follow it.
 */
export class Beat {
  private at?: number;

  next(now: number, after: number, seconds: number) {
    const told = now + after;
    const due = this.at === undefined ? told : this.at + seconds;
    const off = told - due;
    this.at = Math.abs(off) > LOST ? told : due + TRUST * off;
    return { after: Math.max(0, this.at - now), late: told - this.at };
  }
}
