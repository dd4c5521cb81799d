/*
 * Joins the match, which holds the rules and moves, to the bath, which holds what is seen and
 * touched. Touches go into the bath, whose events become moves or remembered values; changes in
 * the match return to the bath through takeBath. Three local states hold back words and buttons:
 * whether a move has been seen, whether the tub has run empty, and whether the find has been
 * looked at.
 */
import { useCallback, useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { MatchRow } from '../../shared/rival/MatchRow';
import { useBored } from '../../shared/rival/useBored';
import { useMatch } from '../../shared/rival/useMatch';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Toy, useToy } from '../../shared/stage/useToy';
import { SaidBy } from '../../shared/words/Said';
import { type Art, drawArt, freeArt, paintArt } from './art';
import { backAfter, corksOf, type Now, OWN, SEA } from './game';
import { type Places, placesIn } from './room';
import { Spots } from './Spots';
import { changeOf, planOf, standingOf } from './show';
import { answer, SEA_SOUNDS } from './sounds';
import { ABOUT, wordsFor } from './words';
import { BATH_HANDS, type Bath, newBath, stepBathHands, takeBath } from './world';

/** The two tubs; what lies in them is the match's. */
const bathOf = (now: () => Now): Toy<object, Places, Bath, Art> => ({
  sounds: SEA_SOUNDS,
  first: {},
  place: placesIn,
  paint: (places, { dark }) => paintArt(places, dark),
  free: freeArt,
  // The standing is read when the world is made, not when the toy is described, so a match already
  // under way appears as it is.
  make: (_, places, still) => newBath(places, standingOf(now()), still),
  step: stepBathHands,
  draw: drawArt,
  hands: BATH_HANDS,
});

/** How long one looks at what lay on the ground, in milliseconds. */
const LOOKS_MS = 1800;

/** Tin ships under foam, and corks that fly from tub to tub. In the end the plug is pulled, and something lost comes to light. */
export default function SeaBattle(game: OpenGame) {
  const match = useMatch(game, SEA, OWN);
  // Built once, so the toy stays the same object across renders. It takes the function match.now
  // rather than its value, which would grow old.
  const [bath] = useState(() => bathOf(match.now));
  const now = match.use();
  /** Words wait until what was done has been seen. */
  const [settled, setSettled] = useState(true);
  // A match reopened after its plug was pulled starts as drained, and so as looked at, without
  // waiting again.
  const [drained, setDrained] = useState(now.own.pulled);
  const { over } = now;
  /** What came to light has been looked at, and the next game may begin. */
  const [looked, setLooked] = useState(drained);
  useEffect(() => {
    // Becoming drained starts the 1800 ms wait; a new game resets it at once. The cleanup stops an
    // old timer from setting a stale value.
    const timer = setTimeout(() => setLooked(drained), drained ? LOOKS_MS : 0);
    return () => clearTimeout(timer);
  }, [drained]);

  const { act, place, tell, stage, surface } = useToy(game, bath, (event) => {
    answer(event, tell);
    if (event.what === 'throws') match.move(event.cell);
    if (event.what === 'plans') match.remember({ plan: event.fleet });
    if (event.what === 'hides') match.move(event.fleet);
    if (event.what === 'settled') {
      setSettled(true);
      match.settled(); // the next move may follow at once
    }
    if (event.what === 'drained') {
      setDrained(true);
      // Passes true outright, because the state set one line above is not visible until the next
      // render.
      match.say(wordsFor(match.now(), true)?.replace('\n', ' ') ?? '');
    }
    if (event.what !== 'pulls') return;
    // Read before remember, so the count rises by one from its old value. The plan is dropped here
    // so that it does not outlive the game.
    const { own, winner } = match.now();
    match.remember({ pulled: true, drained: own.drained + 1, plan: null });
    tell.complete();
    // Fewer corks are better, and those taken back count too. A lost game is completed but leaves
    // no score.
    if (winner === 0) tell.best({ score: corksOf(match.now()), lower: true });
  });

  useEffect(
    () =>
      match.listen((next, before) => {
        // A move silences the words until the bath reports it settled; an undo or a new game shows
        // them at once.
        setSettled(next.by !== 'move');
        const back = backAfter(next, before);
        if (back !== next.own.back) match.remember({ back });
        if (!next.over && next.own.pulled) match.remember({ pulled: false });
        if (!next.over) setDrained(false);
        // Asks the match again instead of using next, since the remember calls above may have
        // changed what is kept.
        act(takeBath, changeOf(match.now(), before));
      }),
    [match, act],
  );
  useBored(
    match,
    useCallback(() => {
      act(takeBath, { how: 'bored' });
    }, [act]),
  );

  // The next game is offered when the match is over, the tub is empty and the look is done. Spots
  // sends its presses through the bath too, so throws and fleets take one path whether touched or
  // pressed.
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <Spots
            now={now}
            plan={planOf(now)}
            places={place}
            onTouch={(cell) => {
              act(takeBath, { how: 'touch', cell });
            }}
            onHide={() => {
              act(takeBath, { how: 'hide' });
            }}
            onPull={() => {
              act(takeBath, { how: 'pull' });
            }}
          />
        )}
      </Surface>
      {stage.ready && (
        <MatchRow
          match={match}
          ink="#F4F8FA"
          top={place.toolsTop}
          about={ABOUT}
          say={settled ? wordsFor(now, drained) : undefined}
          next={over && drained && looked ? match.again : undefined}
        />
      )}
      <SaidBy play={match.use} />
    </Stage>
  );
}
