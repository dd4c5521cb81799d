import { answerTo, hasEnded, type Recital, recite, type Sung, stepRecital } from '../../shared/voice/call';
import { heardNote, isOver, nextTune, phraseAt, takenUp, type Waiting, waitingTune } from '../../shared/voice/waiting';
import { TINES, tineOfPitch } from './layout';

/** What is kept. */
export type Play = Waiting & {
  /** Tines of the last tune, which is burnt into the wood, and the seconds from each note to the next. */
  last: number[];
  pace: number[];
  /** What was played beside the tune that waits, tine by tine, and its seconds. */
  free: number[];
  gaps: number[];
  /** How many notes in a row did not belong to it. */
  strayed: number;
  /** It was called again and has not been heard since. */
  unheard: boolean;
  /** Whether a tune in the wood has ever been stroked. */
  stroked: boolean;
};

export const NEW_PLAY: Play = { tune: 0, at: 0, last: [], pace: [], free: [], gaps: [], strayed: 0, unheard: false, stroked: false };

/** Whoever plays so many other notes wants to be left alone by the tune. */
const STRAYED = 5;
/** So many notes are a tune of one's own. */
export const OWN_TUNE = 40;

/** Seconds of a beat where the kalimba plays. */
const BEAT = 0.44;
/** Two thumbs never mean a longer rest between two notes. */
const LONGEST = 1.3;
/** So many notes are a call. After this silence it is answered. */
const CALL = 3;
const LISTENS = 1.1;
/** The silence before the next phrase is played, and the longer one before another tune. */
const BREATH = 0.55;
const BETWEEN_TUNES = 1.8;
/** In which the last note rings before its tune goes into the wood. */
const RINGS = 1.1;
/** After which a tune asks again, or one's own is over. */
const QUIET = 5;

/** Call and answer: between somebody's thumbs and whoever lives in the sound hole. */
export type Talk = {
  play: Play;
  /** What the kalimba plays by itself: the phrase that it wants to hear, an answer, or the last tune out of the wood. */
  says?: Recital & { what: 'phrase' | 'answer' | 'tune' };
  /** Whether a tune is on its way into the wood or out of it. */
  burns: boolean;
  /** Seconds since a thumb was heard. */
  quiet: number;
  /** What the thumbs said last, and how much of it did not belong to the tune. */
  call: Sung[];
  strays: number;
  /** How often it has answered. */
  turn: number;
  /** Whether the phrase that waits has been played already. */
  told: boolean;
};

export const isOwnTune = ({ free, strayed }: Play) => {
  'worklet';
  return strayed >= STRAYED && free.length >= OWN_TUNE;
};

/** The tune is through: it goes into the wood, and the next one waits. */
export const finished = (play: Play): Play => {
  'worklet';
  const { notes, beats } = waitingTune(play);
  return { ...NEW_PLAY, ...nextTune(play), last: notes.map(tineOfPitch), pace: beats.map((beat) => BEAT * beat), stroked: play.stroked };
};

/** It has become quiet. The tune asks once more, from the beginning of its phrase; one that nobody wants makes way for the next. */
export function afterRest(play: Play): Play {
  'worklet';
  if (isOwnTune(play)) return { ...play, ...takenUp(play), last: play.free, pace: play.gaps, free: [], gaps: [], strayed: 0 };
  const unwanted = play.unheard || play.at === 0;
  return { ...play, ...(unwanted ? nextTune(play) : takenUp(play)), strayed: 0, unheard: !unwanted };
}

/** Where somebody goes on who comes back. */
export const reopened = (play: Play): Play => {
  'worklet';
  return isOver(play) ? finished(play) : { ...play, ...takenUp(play), strayed: 0 };
};

export const newTalk = (play: Play): Talk => ({
  play: reopened(play),
  burns: false,
  quiet: QUIET,
  call: [],
  strays: 0,
  turn: 0,
  told: true, // nothing sounds before a hand has come
});

/** The tine that the tune waits for; none while it is the kalimba's turn, or while somebody plays on their own. */
export function calledTine({ play, says, burns, told }: Talk) {
  'worklet';
  return says || burns || !told || play.strayed >= STRAYED || isOver(play) ? undefined : tineOfPitch(waitingTune(play).next);
}

/** The tine after that, once a tune is under way: who is to play it in one flow must see a note ahead. */
export function soonTine(talk: Talk) {
  'worklet';
  const { play } = talk;
  if (play.at === 0 || calledTine(talk) === undefined) return;
  const pitch = waitingTune(play).notes[play.at + 1];
  return pitch === undefined ? undefined : tineOfPitch(pitch);
}

/** Whoever has played on meanwhile may have met the first notes by chance: the tune asks from the beginning of its phrase. */
function askAnew(talk: Talk) {
  'worklet';
  talk.burns = false;
  talk.play = { ...talk.play, ...takenUp(talk.play) };
}

/** The kalimba listens. What it was about to say can wait. */
export function listen(talk: Talk) {
  'worklet';
  if (talk.says?.what === 'tune') askAnew(talk);
  talk.says = undefined;
}

/** A thumb has plucked a tine. A sweep may meet the one that the tune waits for, but it leads nobody away from it. */
export function hear(talk: Talk, tine: number, sweeps: boolean) {
  'worklet';
  listen(talk);
  const { play, call } = talk;
  const seconds = Math.round(100 * Math.min(LONGEST, talk.quiet)) / 100;
  if (!isOver(play)) talk.quiet = 0;
  if (call.length > 0) call[call.length - 1].seconds = seconds;
  call.push({ note: TINES[tine].rank, seconds: BEAT });
  if (isOver(play) || talk.burns) return;

  const { tune, at } = heardNote(play, TINES[tine].pitch);
  if (at > play.at && play.strayed < STRAYED) {
    talk.play = { ...play, tune, at, strayed: 0, unheard: false };
    talk.told = phraseAt(talk.play).from !== at; // whoever knows how it goes on may do so
    return;
  }
  talk.strays++;
  if (sweeps) return;
  const free = [...play.free, tine].slice(-OWN_TUNE);
  const gaps = [...play.gaps.slice(0, -1), ...(play.gaps.length > 0 ? [seconds] : []), LONGEST].slice(-OWN_TUNE);
  talk.play = { ...play, free, gaps, strayed: play.strayed + 1 };
}

function say(talk: Talk, what: 'phrase' | 'answer' | 'tune', phrase: Sung[]) {
  'worklet';
  talk.says = { ...recite(phrase), what };
  talk.call = [];
  talk.strays = 0;
}

/** The last tune plays itself, out of the wood. */
export function remember(talk: Talk) {
  'worklet';
  const { last, pace } = talk.play;
  talk.burns = true;
  say(
    talk,
    'tune',
    last.map((tine, at) => ({ note: TINES[tine].rank, seconds: pace[at] ?? BEAT })),
  );
}

/** The tune is in the wood. It plays itself once, unless somebody has played on. */
export function onBurnt(talk: Talk) {
  'worklet';
  if (talk.call.length === 0) return remember(talk);
  askAnew(talk);
  talk.told = false;
}

function sayPhrase(talk: Talk) {
  'worklet';
  const { notes, beats } = waitingTune(talk.play);
  const { from, to } = phraseAt(talk.play);
  talk.told = true;
  const phrase = notes.slice(from, to);
  say(
    talk,
    'phrase',
    phrase.map((pitch, at) => ({ note: TINES[tineOfPitch(pitch)].rank, seconds: BEAT * beats[from + at] })),
  );
}

const NOTHING: readonly Sung[] = [];

/** What the kalimba plays by itself in this frame. */
export function sing(talk: Talk, dt: number): readonly Sung[] {
  'worklet';
  const { says } = talk;
  if (!says) return NOTHING;
  const due = stepRecital(says, dt);
  if (!hasEnded(says)) return due;
  if (says.what === 'tune') {
    askAnew(talk);
    talk.told = false;
  }
  talk.says = undefined;
  talk.quiet = says.what === 'tune' ? BREATH - BETWEEN_TUNES : 0;
  return due;
}

/** In a silence it is the kalimba's turn. Says whether a tune is over, and which one, if it was not one's own. */
export function take(talk: Talk, dt: number): { over: string | undefined } | undefined {
  'worklet';
  if (talk.says || talk.burns) return;
  talk.quiet += dt;
  const { play, quiet, strays, call, turn } = talk;
  if (isOver(play)) {
    if (quiet < RINGS) return;
    talk.play = finished(play);
    talk.burns = true;
    talk.call = [];
    return { over: waitingTune(play).title };
  }
  if (strays >= CALL && quiet >= LISTENS) {
    say(talk, 'answer', answerTo(call, turn, TINES.length));
    talk.turn++;
  } else if (!talk.told && play.strayed < STRAYED && quiet >= BREATH) sayPhrase(talk);
  else if (play.strayed >= STRAYED && quiet >= QUIET) {
    const own = isOwnTune(play);
    talk.play = afterRest(play);
    talk.told = false;
    talk.burns = own;
    talk.call = [];
    if (own) return { over: undefined };
  }
}

/** A thumb runs along the dots. */
export function stroke(talk: Talk) {
  'worklet';
  listen(talk);
  if (!talk.play.stroked) talk.play = { ...talk.play, stroked: true };
}

/** Whether it is still going to do something, if nobody else does. */
export function hasMore({ says, burns, play, strays, told }: Talk) {
  'worklet';
  return says !== undefined || burns || strays >= CALL || !told || play.strayed >= STRAYED || isOver(play);
}
