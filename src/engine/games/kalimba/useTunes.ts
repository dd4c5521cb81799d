import { useRef, useState } from 'react';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { useKept } from '../../shared/stage/kept';
import { isOver, takenUp, waitingTune } from '../../shared/voice/waiting';
import { afterRest, calledTine, finished, heard, isOwnTune, NEW_PLAY, type Play, reopened, soonTine } from './play';

/** Milliseconds in which the last note rings before its tune goes into the wood. */
const RINGING = 1100;
/** Silence after which a tune asks again, or one's own is over. */
const QUIET = 3500;
const BETWEEN_TUNES = 700;
/** So long the words about the burnt dots stay, unless the next tune is taken up before. */
const READING = 6000;

/** What waits, what was played, and the words for it. */
export function useTunes(game: OpenGame, complete: (item?: string) => void) {
  const [first, keep] = useKept(game, NEW_PLAY);
  const [play, setPlay] = useState(() => reopened(first));
  const [asking, setAsking] = useState(true);
  const [telling, setTelling] = useState(false);
  const newest = useRef(play);
  const timers = useTimers();
  const stillPlaying = useRef(() => {});

  const change = (next: Play) => {
    newest.current = next;
    setPlay(next);
    keep(next);
  };

  const rest = () => {
    setAsking(false);
    if (!newest.current.stroked) setTelling(true);
  };

  const onQuiet = () => {
    const own = isOwnTune(newest.current);
    if (own) {
      complete();
      rest();
    }
    change(afterRest(newest.current));
  };

  const onOver = () => {
    rest();
    change(finished(newest.current));
  };

  /** Whoever has played on meanwhile may have met the first notes by chance: the tune asks from the beginning of its phrase. */
  const onAsk = () => {
    change({ ...newest.current, ...takenUp(newest.current) });
    setAsking(true);
  };

  const { title, id } = waitingTune(play);
  const called = asking ? calledTine(play) : undefined;
  const untouched = play.tune === 0 && play.at === 0 && play.last.length === 0;
  const hint = untouched ? 'Pluck the golden tine, or any other.' : title;
  const line = telling && !play.stroked ? 'Stroke along the dots, and it plays again.' : called === undefined ? undefined : hint;
  return {
    play,
    called,
    soon: asking ? soonTine(play) : undefined,
    title,
    line,
    /** A thumb has plucked a tine, or swept over it. */
    onNote(tine: number, sweeps: boolean) {
      const before = newest.current;
      const next = heard(before, tine, sweeps);
      change(next);
      stillPlaying.current();
      if (isOver(before)) return;
      if (asking && next.at > 0) setTelling(false); // whoever plays on wants to know what
      if (!isOver(next)) stillPlaying.current = timers.after(QUIET, onQuiet);
      else {
        complete(id);
        timers.after(RINGING, onOver);
      }
    },
    onBurnt() {
      timers.after(BETWEEN_TUNES, onAsk);
      timers.after(READING, () => setTelling(false));
    },
    onStroke: () => newest.current.stroked || change({ ...newest.current, stroked: true }),
  };
}
