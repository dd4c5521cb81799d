/*
 * Runs the word garden as a game: it joins the kept flower, the moving garden and the words below
 * them. Touches go through `HANDS` straight to the garden, while hints, typed letters and buttons
 * reach it through `act`. The garden answers with events, which clear hints, change what is said
 * and mark the flower as planted. A new round starts only from the button that appears once the
 * flower stands in the bed.
 */
import { useEffect, useMemo, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { enterRound, Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { Below } from '../../shared/words/Below';
import { Said } from '../../shared/words/Said';
import { useSaying } from '../../shared/words/useSaying';
import { drawGarden, freeGarden, type GardenArt, paintGarden } from './art';
import { type Garden, isReady, type Kept, MOST, newGarden, restOf } from './garden';
import { finish, leaveGarden, lend, moveGarden, plantFlower, stir, touchGarden, typeLetter } from './hands';
import { type Places, placeGarden } from './places';
import { bedWith, FIRST, flowerAt, guideOf, knownOf, lendable, loosest } from './rounds';
import { Spots } from './Spots';
import { resting, stepGarden } from './sim';
import { answer, GARDEN_SOUNDS } from './sounds';
import { afterwards, GUIDED, HOLDS, INK, lends, lineFor, without } from './words';

/**
 * Kept outside the component, so these are the same functions for each toy.
 */
const HANDS = { down: touchGarden, move: moveGarden, up: leaveGarden, resting };

/**
 * Builds the garden from what is remembered. `newGarden` starts with `planted` at 0; 1 means that
 * the flower already stands in the bed, so touches only read. A value between them would make
 * `touchGarden` ignore the finger.
 */
function makeGarden(kept: Kept, places: Places): Garden {
  const garden = newGarden(kept, places, knownOf(kept.letters), guideOf(kept));
  return kept.planted ? { ...garden, planted: 1 } : garden;
}

/** Each flower has a bed of its own: with one more in it. */
const toyOf = (_round: number): Toy<Kept, Places, Garden, GardenArt> => ({
  sounds: GARDEN_SOUNDS,
  first: FIRST,
  place: placeGarden,
  paint: paintGarden,
  free: freeGarden,
  make: makeGarden,
  step: stepGarden,
  draw: drawGarden,
  rehearses: 0.3,
  hands: HANDS,
});

/** Words grow petals, and flowers a bed that can be read. */
export default function WordGarden(game: OpenGame) {
  const [round, setRound] = useRound(game);
  // `toyOf` makes a new object on each call. The memo keeps it the same between renders and
  // replaces it when the round changes.
  const toy = useMemo(() => toyOf(round), [round]);
  const [said, say] = useSaying();
  /** The word that a hint lends letters of, and how many; of a flower that fades, the petal that can go. */
  const [hint, setHint] = useState<{ word: string; many: number; petal?: number }>();
  const { kept, keep, newest, place, act, tell, stage, surface } = useToy(game, toy, (event) => {
    answer(event, tell);
    if (event.what === 'grown' || event.what === 'plucked' || event.what === 'shaken') {
      setHint(undefined);
      say(undefined);
    }
    // `holds` comes from a petal that leaves no word behind as well as from a root that needs more
    // tugs, so the rule decides which sentence fits.
    if (event.what === 'holds') say(HOLDS[newest.current.rule]);
    if (event.what === 'pulled') {
      // Remembered as soon as the flower is pulled, before it has reached the bed. `planted` comes
      // later and only lets the next flower be offered.
      keep({ planted: true, day: dayKey() });
      tell.complete();
      tell.best({ score: newest.current.words.length });
    }
    if (event.what === 'planted') setStands(true);
  });
  // Starts from the kept state, so a flower that was planted before offers the next one without
  // waiting for an event.
  const [stands, setStands] = useState(kept.planted);
  const [before, takeLeave] = useLeaving(stage);

  const { ready } = stage;
  useEffect(() => {
    if (ready && guideOf(newest.current) >= 0) say(GUIDED);
  }, [ready, newest, say]);

  useEntering(round, () => act(enterRound, makeGarden(newest.current, place)));
  const next = () =>
    takeLeave(() => {
      // `bedWith` needs the letters and words of the finished flower, so it has to run before
      // `keep` puts the next one in their place.
      const bed = bedWith(newest.current);
      keep({ ...flowerAt(round + 1), bed });
      setRound(round + 1);
      setStands(false);
      say(undefined);
    });

  // A flower that fades gets a petal that stirs, and nothing is plucked yet. The others get the
  // first letter of a word lent, or nothing when `lendable` finds none.
  const ask = () => {
    const { rule, letters } = newest.current;
    if (rule === 'fading') {
      const known = knownOf(letters);
      const petal = loosest(letters, known);
      setHint({ word: restOf(letters, petal, known) ?? '', many: 0, petal });
      return act(stir, petal);
    }
    const word = lendable(newest.current);
    if (!word) return;
    setHint({ word, many: 1 });
    act(lend, word, 1);
  };
  const answered = () => {
    if (!hint) return;
    const { word, many, petal } = hint;
    // Compared with `undefined`, because petal 0 is a valid hint.
    if (petal !== undefined) {
      return {
        say: without(kept.letters[petal], word),
        label: 'Do it for me',
        onPress() {
          setHint(undefined);
          // With a fading flower `typeLetter` plucks the petal.
          act(typeLetter, petal);
        },
      };
    }
    // True when just one letter is missing. For "bloom" the button says "More" with one, two and
    // three letters lent; with four it offers to do it, lends all five, and `lend` finishes the
    // word.
    const whole = many >= word.length - 1;
    return {
      say: lends(word, many),
      label: whole ? 'Do it for me' : 'More',
      onPress() {
        setHint(whole ? undefined : { word, many: many + 1 });
        act(lend, word, whole ? word.length : many + 1);
      },
    };
  };

  // Complete doesn't mean that hints are over: five words make a plain flower ready, but it can go
  // on growing up to `MOST`. A fading one has no more hints once it is ready.
  const complete = isReady(kept);
  /** Whether anything is left that a hint could tell. */
  const more = useMemo(() => (kept.rule === 'fading' ? !isReady(kept) : kept.words.length < MOST && lendable(kept) !== undefined), [kept]);
  const newestWord = kept.words[kept.words.length - 1];
  // The heart plants a complete flower and otherwise ends the word being spelt. Planting this way
  // calls `plantFlower` directly, so a root that holds on needs no tugs. The next flower is
  // offered only when this one is both kept as planted and standing, and the hint stays away on
  // the very first flower until a word has grown.
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <Spots
            kept={kept}
            places={place}
            onPetal={(n) => act(typeLetter, n)}
            onHeart={() => (complete ? act(plantFlower) : act(finish))}
          />
        )}
      </Surface>
      {stage.ready && (
        <Below
          top={place.toolsTop}
          ink={INK[game.dark ? 'dark' : 'light']}
          hint={answered()}
          next={kept.planted && stands ? { say: afterwards(kept), label: 'New flower', onPress: next } : undefined}
          say={kept.planted ? undefined : (said ?? lineFor(kept, more))}
          onHint={kept.planted || (round === 0 && !kept.words.length) || !more ? undefined : ask}
        />
      )}
      {before && <Leaving image={before} still={place.still} />}
      <Said>{newestWord ? `${newestWord}. ${counted(kept.words.length, 'petal')}.` : ''}</Said>
    </Stage>
  );
}
