import type { AudioContext, GainNode } from 'react-native-audio-api';
import { audio } from '@/platform/audio';
import { isForeground, onForegroundChange } from '@/platform/foreground';
import { lerp } from '../numbers/random';
import { afterAudio } from './audioClock';
import type { SoundFile } from './files';
import { holdTape, type Play, type Tape } from './tape';

/** Seconds from a call to what it schedules: a moment that the audio thread has passed already would click. */
const AHEAD = 0.01;
/** Seconds in which a sound starts or stops: shorter clicks as well. */
const SOFT = 0.03;
/** Seconds in which a sound comes back whose end was called off on its way out. */
const BACK = 0.4;

/** A way from one level to another, between two moments of the audio clock. */
type Ramp = { from: number; to: number; start: number; end: number };

const steady = (level: number): Ramp => ({ from: level, to: level, start: 0, end: 0 });

function levelAt({ from, to, start, end }: Ramp, time: number) {
  if (time >= end) return to;
  return time <= start ? from : lerp(from, to, (time - start) / (end - start));
}

const sounding = new Set<Loop>();

const ignore = () => {};

/** A graph that runs in silence would keep the phone awake all night. */
function restWhenSilent() {
  afterAudio(100, () => {
    if (!isForeground() && sounding.size === 0) audio.context()?.suspend().catch(ignore);
  });
}

onForegroundChange((state) => {
  if (state === 'background') restWhenSilent();
  if (state === 'active' && audio.context()?.state === 'suspended') audio.context()?.resume().catch(ignore);
});

/** A sound that repeats without a seam. Its owner starts, fades and releases it. */
export class Loop {
  private readonly context: AudioContext;
  private readonly output: GainNode;
  private readonly letGo: () => void;
  private tape?: Tape;
  /** The next start, from `position`. */
  private ready?: Play;
  private source?: ReturnType<Play>;
  private startedAt = 0;
  private position = 0;
  private ramp = steady(1);
  private ending?: Ramp;
  private wanted = false;

  constructor(context: AudioContext, file: SoundFile) {
    this.context = context;
    this.output = context.createGain();
    this.output.connect(context.destination);
    this.letGo = holdTape(context, file, (tape) => {
      this.tape = tape;
      this.cue(tape);
    });
  }

  get playing() {
    return this.wanted;
  }

  get volume() {
    return this.level(this.context.currentTime);
  }

  set volume(level: number) {
    if (this.source) this.fade(level, 0);
    else this.follow(steady(level));
  }

  /** Milliseconds until the running fade has arrived. */
  get fadeLeft() {
    return Math.max(0, this.ramp.end - this.context.currentTime) * 1000;
  }

  /** Moves the volume evenly to another, from wherever it is. An end that is set still comes, or has come. */
  fade(to: number, ms: number) {
    const start = this.context.currentTime + AHEAD;
    const from = this.tape ? this.level(start) : this.ramp.from;
    this.follow({ from, to, start, end: start + Math.max(SOFT, ms / 1000) });
    this.schedule();
  }

  /** Lets the loop fade away by itself from a time of day on (epoch milliseconds), whatever its volume does; null keeps it. */
  endAt(time: number | null, ms: number) {
    const now = this.context.currentTime + AHEAD;
    const fading = this.ending && now > this.ending.start;
    const back = fading && { ...this.ramp, from: this.level(now), start: now, end: Math.max(this.ramp.end, now + BACK) };
    const left = time === null ? 0 : (time - Date.now()) / 1000;
    const start = this.context.currentTime + left;
    this.ending = left > 0 ? { from: 0, to: 0, start, end: start + ms / 1000 } : undefined;
    this.follow(back || this.ramp);
    this.schedule();
  }

  play() {
    this.wanted = true;
    sounding.add(this);
    this.begin();
  }

  /** Stops the sound; `play` goes on from there. */
  pause() {
    this.wanted = false;
    if (this.source && this.tape) {
      const at = this.context.currentTime + AHEAD;
      this.moveFrom(this.level(at), at, [[0, at + SOFT]]);
      this.source.stop(at + SOFT);
      this.source = undefined;
      this.position = (this.position + Math.max(0, at - this.startedAt)) % this.tape.duration;
      this.cue(this.tape);
    }
    if (sounding.delete(this)) restWhenSilent();
  }

  release() {
    this.source?.stop();
    this.source = undefined;
    this.tape = undefined;
    this.ready = undefined;
    this.wanted = false;
    this.output.disconnect();
    this.letGo();
    if (sounding.delete(this)) restWhenSilent();
  }

  private follow(ramp: Ramp) {
    this.ramp = ramp;
    // The end begins at the volume that the loop has by then. Once begun, it goes its way under any volume.
    if (this.ending && ramp.start < this.ending.start) this.ending.from = levelAt(ramp, this.ending.start);
  }

  private level(time: number) {
    const level = levelAt(this.ramp, time);
    return this.ending && time > this.ending.start ? Math.min(level, levelAt(this.ending, time)) : level;
  }

  private cue(tape: Tape) {
    const { position } = this;
    tape.cue(position, (play) => {
      if (this.tape !== tape || this.position !== position) return;
      this.ready = play;
      this.begin();
    });
  }

  private begin() {
    if (!this.wanted || !this.ready || this.source) return;
    const at = this.context.currentTime + AHEAD;
    // A fade that was asked for while the file was still being read is heard from its beginning.
    const late = this.position === 0 ? Math.max(0, at - this.ramp.start) : 0;
    if (this.ramp.start > 0) this.follow({ ...this.ramp, start: this.ramp.start + late, end: this.ramp.end + late });
    this.source = this.ready(this.output, at);
    this.ready = undefined;
    this.startedAt = at;
    this.moveFrom(0, at, [[this.level(at + SOFT), at + SOFT], ...this.turns(at + SOFT)]);
  }

  private schedule() {
    if (!this.source) return;
    const at = this.context.currentTime + AHEAD;
    this.moveFrom(this.level(at), at, this.turns(at));
  }

  /** Where the volume changes its way, after a moment: what lies between is a straight line. */
  private turns(after: number) {
    return [this.ramp.end, this.ending?.start ?? 0, this.ending?.end ?? 0]
      .filter((time) => time > after)
      .sort((a, b) => a - b)
      .map((time): [number, number] => [this.level(time), time]);
  }

  private moveFrom(level: number, at: number, turns: [number, number][]) {
    const { gain } = this.output;
    gain.cancelAndHoldAtTime(at); // the fade under way goes on until then: called off at once, it would jump back to where it began
    gain.setValueAtTime(level, at);
    for (const [next, time] of turns) gain.linearRampToValueAtTime(next, time);
  }
}
