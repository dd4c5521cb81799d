import type { AudioBuffer, AudioBufferSourceNode, AudioContext, BiquadFilterNode, GainNode } from 'react-native-audio-api';
import { useSettings } from '@/kit/memory/settings';
import { clamp } from '@/kit/numbers/random';
import { afterAudio } from '@/kit/sound/audioClock';
import { holdSound } from '@/kit/sound/decoded';
import { INSTRUMENTS, SOUND_SOURCES } from '@/kit/sound/files';
import { soundingGraph } from '@/kit/sound/sound';
import { pitchOf } from './notes';

export type Instrument = keyof typeof INSTRUMENTS;

/** How many notes ring at once; the oldest makes way. */
const MOST = 24;
/** Seconds in which a note makes way: shorter clicks. */
const SOFT = 0.03;
/** Where the tone is cut off under an open and under a closed hand, in hertz. */
const OPEN = 14_000;
const CLOSED = 480;

type Recording = { pitch: number; sound?: AudioBuffer; letGo: () => void };
export type Ringing = {
  source: AudioBufferSourceNode;
  gain: GainNode;
  /** Of its recording, for this note. */
  speed: number;
  endsAt: number;
};

export type RingOptions = {
  /** From 0 to 1. */
  loudness?: number;
  /** Seconds from now. */
  after?: number;
  /** Seconds in which it swells; without them it is struck. */
  swell?: number;
};

/** So much of its own loudness has a single note: several at once must not clip. */
const ROOM = 0.65;

const levelOf = (loudness: number) => ROOM * clamp(loudness * useSettings.getState().sfxVolume, 0, 1);

/**
 * An instrument: any note of it, also those between the recordings, and many at once.
 *
 *     const note = voice.ring(pitchOf('C4'), { loudness: 0.6 });
 *     voice.damp(note);
 */
export class Voice {
  private readonly context: AudioContext;
  private readonly tone: BiquadFilterNode;
  private readonly recordings: Recording[];
  private ringing: Ringing[] = [];
  /** How fast all of it turns, as a share, and on its way from where to where. */
  private turns = { from: 1, to: 1, since: 0, seconds: 1 };

  constructor(context: AudioContext, instrument: Instrument) {
    this.context = context;
    this.tone = context.createBiquadFilter();
    this.tone.type = 'lowpass';
    this.tone.frequency.value = OPEN;
    this.tone.connect(context.destination);
    const names = INSTRUMENTS[instrument].notes.match(/[A-G]\d/g) ?? [];
    this.recordings = names.flatMap((name, index) => {
      const file = SOUND_SOURCES[`${instrument}-${index}`];
      if (file === undefined) return [];
      const recording: Recording = { pitch: pitchOf(name), letGo: () => {} };
      recording.letGo = holdSound(file, (sound) => {
        recording.sound = sound;
      });
      return recording;
    });
  }

  /** Lets a note sound. Nothing if nothing may sound now. */
  ring(pitch: number, { loudness = 1, after = 0, swell = 0 }: RingOptions = {}): Ringing | undefined {
    const { sound, pitch: recorded } = this.nearest(pitch) ?? {};
    if (!sound || recorded === undefined || !soundingGraph()) return;
    const at = this.context.currentTime + after;
    this.ringing = this.ringing.filter(({ endsAt }) => endsAt > this.context.currentTime);
    if (this.ringing.length >= MOST) this.damp(this.ringing[0], SOFT);

    const level = levelOf(loudness);
    const gain = this.context.createGain();
    gain.gain.setValueAtTime(swell ? 0 : level, this.context.currentTime);
    if (swell) {
      gain.gain.setValueAtTime(0, at);
      gain.gain.linearRampToValueAtTime(level, at + swell);
    }
    gain.connect(this.tone);
    const source = this.context.createBufferSource();
    source.buffer = sound;
    const speed = 2 ** ((pitch - recorded) / 12);
    const turns = this.turnsAt(at);
    source.playbackRate.value = speed * turns;
    if (turns !== this.turns.to) source.playbackRate.setTargetAtTime(speed * this.turns.to, at, this.turns.seconds);
    source.connect(gain);
    source.start(at);
    const note = { source, gain, speed, endsAt: at + sound.duration / speed / Math.min(turns, this.turns.to) };
    this.ringing.push(note);
    return note;
  }

  /** Gives a note that rings another loudness. */
  swellTo(note: Ringing | undefined, loudness: number, seconds = SOFT) {
    if (!note || !this.ringing.includes(note)) return;
    const now = this.context.currentTime;
    note.gain.gain.cancelAndHoldAtTime(now);
    note.gain.gain.linearRampToValueAtTime(levelOf(loudness), now + seconds);
  }

  /** Ends a note, as softly as a thumb that comes to rest. */
  damp(note: Ringing | undefined, seconds = 0.12) {
    if (!note) return;
    this.swellTo(note, 0, seconds);
    this.ringing = this.ringing.filter((other) => other !== note);
    note.source.stop(this.context.currentTime + seconds);
  }

  dampAll(seconds?: number) {
    for (const note of this.ringing) this.damp(note, seconds);
  }

  /** How far a hand covers the opening, from 0 to 1: the tone grows dark and hollow. */
  cover(share: number) {
    this.tone.frequency.setTargetAtTime(OPEN * (CLOSED / OPEN) ** share, this.context.currentTime, 0.035);
    this.tone.Q.setTargetAtTime(1 + 4 * share, this.context.currentTime, 0.035);
  }

  /** A hand brakes all that sounds, or lets it go, as on a record: at half the speed it is an octave deeper. */
  turnAt(share: number, seconds: number) {
    const now = this.context.currentTime;
    this.turns = { from: this.turnsAt(now), to: share, since: now, seconds };
    for (const { source, speed } of this.ringing) source.playbackRate.setTargetAtTime(speed * share, now, seconds);
  }

  release() {
    this.dampAll(0.3);
    for (const { letGo } of this.recordings) letGo();
    afterAudio(400, () => this.tone.disconnect());
  }

  private turnsAt(time: number) {
    const { from, to, since, seconds } = this.turns;
    const left = Math.exp(-Math.max(0, time - since) / seconds);
    return left < 0.01 ? to : to + (from - to) * left;
  }

  private nearest(pitch: number) {
    let nearest: Recording | undefined;
    for (const recording of this.recordings) {
      if (!recording.sound) continue;
      if (!nearest || Math.abs(recording.pitch - pitch) < Math.abs(nearest.pitch - pitch)) nearest = recording;
    }
    return nearest;
  }
}
