/*
 * Joins the playable world to what is kept between visits and to the words on the screen. Touches
 * go to the world through the table of functions given to `useToy`, and the world's events come
 * back to the callback there, which answers with sounds, spoken lines or changes to the kept
 * state. What lasts is changed with `keep` and the running world with `act`, so a new ring or a
 * pressed letter needs both. Hints live only in the component's own state.
 */
import { useEffect, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Below } from '../../shared/words/Below';
import { Said } from '../../shared/words/Said';
import { useSaying } from '../../shared/words/useSaying';
import { type ConnectArt, drawConnect, freeConnect, paintConnect } from './art';
import { finish, leaveConnect, moveConnect, spell, touchConnect, typeLetter, wakeNobody } from './hands';
import { type Places, placeConnect } from './places';
import { crumbsOf, FIRST, letterAt, liked, pressedIn, ringAfter } from './rings';
import { Spots } from './Spots';
import { resting, stepConnect } from './sim';
import { answer, CONNECT_SOUNDS } from './sounds';
import { afterwards, crosses, crumb, fewWith, hintsFor, INK, lineFor, nightly, SLEEPS } from './words';
import { bringRing, type Connect, hasEnded, type Kept, layByNight, newConnect, pointAt, pressIn, refuse, showAll } from './world';

const RING: Toy<Kept, Places, Connect, ConnectArt> = {
  sounds: CONNECT_SOUNDS,
  first: FIRST,
  place: placeConnect,
  paint: paintConnect,
  free: freeConnect,
  make(kept, place) {
    // The number of letters decides the layout: with six the ring widens from 0.62 to 0.68 of the
    // disc's radius and the buttons shrink from 0.28 to 0.255.
    const world = newConnect(kept, crumbsOf(kept), placeConnect(place, kept.letters.length));
    if (hasEnded(kept)) showAll(world);
    return world;
  },
  step: stepConnect,
  draw: drawConnect,
  rehearses: 0.3,
  hands: { down: touchConnect, move: moveConnect, up: leaveConnect, resting },
};

/** A ring of letters, and a crossword that is never cleared away. */
export default function WordConnect(game: OpenGame) {
  const [said, say] = useSaying();
  /** Which word a hint is about, and how much it has told. */
  const [hint, setHint] = useState<{ at: number; told: number }>();
  // The callback uses `keep`, `newest`, `pull` and `setStands`, which are declared further down,
  // so it must not run before this render has got past them.
  const toy = useToy(game, RING, (event) => {
    answer(event, toy.tell);
    if (event.what === 'laid') {
      setHint(undefined);
      say(undefined);
    }
    if (event.what === 'snored') say(SLEEPS);
    if (event.what === 'crumb') {
      const { crumbs } = newest.current;
      // A word drawn twice is kept once, and only a new one sets the day that the effect below
      // compares.
      if (!crumbs.includes(event.word)) keep({ crumbs: [...crumbs, event.word], day: dayKey() });
      say(crumb(event.word));
    }
    if (event.what === 'tapped') pull(letterAt(newest.current, event), event);
    if (event.what === 'usedUp') {
      toy.tell.complete();
      toy.tell.count('words laid', newest.current.words.length);
    }
    if (event.what === 'stands') setStands(true);
  });
  const { kept, keep, newest, place, act, stage, surface } = toy;
  const ended = hasEnded(kept);
  // A ring that was finished before the game opened offers new letters at once; one finished now
  // waits for the `stands` event.
  const [stands, setStands] = useState(ended);

  const { ready } = stage;
  // Crumbs of the same day stay. Those of another day are cleared, whether or not `liked` finds a
  // word among them, and the empty list stops a later run from laying a second one.
  useEffect(() => {
    const { crumbs, day } = newest.current;
    if (!ready || !crumbs.length || day === dayKey()) return;
    const found = liked(newest.current);
    keep({ crumbs: [], ...(found && { before: [...newest.current.before, found.word], dog: found.dog }) });
    if (!found) return;
    act(layByNight, found.word, found.dog);
    // `crumbs` was read before the list was emptied, so its length still tells how many there
    // were.
    say(nightly(found.word.word, crumbs.length));
  }, [ready, newest, keep, act, say]);

  /** A letter out of the crossword, for the blank button: as long as nothing was laid with another one. */
  const pull = (letter: string | undefined, { x, y }: { x: number; y: number }) => {
    const now = newest.current;
    // Once a word is laid the letter is fixed, because the ring's words depend on it.
    if (now.rule !== 'blank' || now.found.length || !letter) return;
    const ring = pressedIn(now, letter);
    if (!ring) {
      // Letters count from zero here, so "c" is passed as 2.
      act(refuse, letter.charCodeAt(0) - 97, x, y);
      return say(fewWith(letter));
    }
    say(undefined);
    setHint(undefined);
    keep(ring);
    act(pressIn, ring, crumbsOf({ ...now, ...ring }), x, y);
  };

  const another = () => {
    const { n, before, words } = newest.current;
    const ring = ringAfter(n + 1, [...before, ...words]);
    // Left true, it would offer the next ring's successor as soon as its last word is laid,
    // without waiting for `stands`.
    setStands(false);
    say(undefined);
    keep(ring);
    act(bringRing, ring, crumbsOf(ring));
  };

  const ask = () => {
    const { words, found } = newest.current;
    const open = words.map((_, n) => n).filter((n) => !found.includes(n));
    // One that hangs onto something is easier to see.
    const at = open.find((n) => found.some((other) => crosses(words[n], words[other]))) ?? open[0];
    if (at === undefined) return;
    setHint({ at, told: 0 });
    act(pointAt, at, 0);
  };
  // Each press tells one hint more, and the last one lays the word: with three hints, `told` 0 and
  // 1 show "More", and 2 shows "Do it for me".
  const answered = () => {
    if (!hint) return;
    const word = kept.words[hint.at];
    const crossed = kept.found.map((n) => kept.words[n]).find((other) => crosses(word, other));
    const hints = hintsFor(word, crossed);
    const next = hints[hint.told + 1];
    return {
      say: hints[hint.told].say,
      label: next ? 'More' : 'Do it for me',
      onPress() {
        setHint(next && { at: hint.at, told: hint.told + 1 });
        if (next) return act(pointAt, hint.at, next.letters);
        // The dog has to go first, since `finish` does not lay a word that he is lying on.
        act(wakeNobody);
        act(spell, word.word);
      },
    };
  };

  const left = kept.words.length - kept.found.length;
  // `found` holds indexes into `words` in the order they were laid, so its last entry is the
  // newest.
  const newestWord = kept.found.length ? kept.words[kept.found[kept.found.length - 1]].word : '';
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <Spots
            kept={kept}
            places={place}
            onLetter={(n) => act(typeLetter, n)}
            onSpell={() => act(finish)}
            onDog={() => act(wakeNobody)}
            onPull={(letter) => pull(letter, { x: 0, y: 0 })}
          />
        )}
      </Surface>
      {stage.ready && (
        <Below
          top={place.toolsTop}
          ink={INK[game.dark ? 'dark' : 'light']}
          hint={answered()}
          next={ended && stands ? { say: said ?? afterwards(kept), label: 'New letters', onPress: another } : undefined}
          say={ended ? undefined : (said ?? lineFor(kept))}
          onHint={!ended && (kept.n > 0 || kept.found.length > 0) && kept.words.length > 0 ? ask : undefined}
        />
      )}
      <Said>{newestWord && `${newestWord}. ${ended ? 'All words are found.' : `${counted(left, 'word')} left.`}`}</Said>
    </Stage>
  );
}
