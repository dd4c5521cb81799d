import { heardNote, isOver, nextTune, takenUp, type Waiting, waitingTune } from '../../shared/voice/waiting';
import { TINES } from './layout';

export type Play = Waiting & {
  /** Tines of the last tune, which is burnt into the wood. */
  last: number[];
  /** What was played beside the tune that waits, tine by tine. */
  free: number[];
  /** How many notes in a row did not belong to it. */
  strayed: number;
  /** It was called again and has not been heard since. */
  unheard: boolean;
  /** Whether a tune in the wood has ever been stroked. */
  stroked: boolean;
};

export const NEW_PLAY: Play = { tune: 0, at: 0, last: [], free: [], strayed: 0, unheard: false, stroked: false };

/** Whoever plays so many other notes wants to be left alone. */
const STRAYED = 5;
/** So many notes are a tune of one's own. */
export const OWN_TUNE = 40;

const tineOf = (pitch: number) => TINES.findIndex((tine) => tine.pitch === pitch);

/** The tine that the tune waits for; nothing while somebody plays on their own. */
export const calledTine = (play: Play) => (play.strayed >= STRAYED || isOver(play) ? undefined : tineOf(waitingTune(play).next));

/** The tine after that, once a tune is under way: who is to play it in one flow must see a note ahead. */
export function soonTine(play: Play) {
  if (play.at === 0 || calledTine(play) === undefined) return;
  const pitch = waitingTune(play).notes[play.at + 1];
  return pitch === undefined ? undefined : tineOf(pitch);
}

/** A sweep may meet the tine that the tune waits for, but it leads nobody away from it. */
export function heard(play: Play, tine: number, sweeps = false): Play {
  const { tune, at } = heardNote(play, TINES[tine].pitch);
  const follows = play.strayed < STRAYED && at > play.at;
  if (follows) return { ...play, tune, at, strayed: 0, unheard: false };
  if (sweeps) return play;
  return { ...play, free: [...play.free, tine].slice(-OWN_TUNE), strayed: play.strayed + 1 };
}

/** The tune is through: it goes into the wood, and the next one waits. */
export const finished = (play: Play): Play => ({
  ...NEW_PLAY,
  ...nextTune(play),
  last: waitingTune(play).notes.map(tineOf),
  stroked: play.stroked,
});

export const isOwnTune = ({ free, strayed }: Play) => strayed >= STRAYED && free.length >= OWN_TUNE;

/** It has become quiet. The tune asks once more, from the beginning of its phrase; one that nobody wants makes way for the next. */
export function afterRest(play: Play): Play {
  if (isOwnTune(play)) return { ...play, ...takenUp(play), last: play.free, free: [], strayed: 0 };
  if (play.strayed < STRAYED) return play;
  const unwanted = play.unheard || play.at === 0;
  return { ...play, ...(unwanted ? nextTune(play) : takenUp(play)), strayed: 0, unheard: !unwanted };
}

/** Where somebody goes on who comes back. */
export const reopened = (play: Play): Play => (isOver(play) ? finished(play) : { ...play, ...takenUp(play), strayed: 0 });
