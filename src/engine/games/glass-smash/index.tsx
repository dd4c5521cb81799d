/*
 * Puts the glass game on its stage and gives it words and sounds. The functions that place, step,
 * paint and steer the world are bundled in `GLASS` and handed to `useToy` together with `onEvent`,
 * which turns an event into a sound, a line, a spoken text or a finished round. A screen reader's
 * actions come in another way, through `act` to `strikeFor`.
 */
import { useRef, useState } from 'react';
import { thingOf } from '../../finished';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawSmash, freeSmash, paintSmash } from './art';
import { move, press, release, strikeFor } from './hands';
import { busyOn, placeGlass } from './room';
import { resting, stepGlass } from './sim';
import { answer, GLASS_SOUNDS } from './sounds';
import { deedsFor, labelFor, lineFor, saidFor } from './words';
import { FIRST, type GlassEvent, newWorld } from './world';

const GLASS = {
  sounds: GLASS_SOUNDS,
  first: FIRST,
  place: placeGlass,
  busy: busyOn,
  paint: paintSmash,
  free: freeSmash,
  make: newWorld,
  step: stepGlass,
  draw: drawSmash,
  rehearses: 0.8,
  hands: { down: press, move, up: release, resting },
};

type Deed = Parameters<typeof strikeFor>[1];

/** Glass is broken until nothing stands, and its heap melts into the next glass, which wants to be broken in another way. */
export default function GlassSmash(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const hum = useHandSound('glass-hum', game);
  /** Blows that this glass has withstood. */
  const held = useRef(0);
  // Uses `tell` and `newest`, which `useToy` returns further down, so it may only run once that
  // call has returned.
  const onEvent = (event: GlassEvent) => {
    answer(event, tell);
    // Rubbing ends here: it feeds the hum, and neither counts as a withstood blow nor changes the
    // words.
    if (event.what === 'rubs') return hum(event.size);
    if (event.what === 'new' || event.what === 'layer') held.current = 0;
    // Counted before `lineFor` is asked, so the first blow that a glass withstands arrives there
    // as 1, not 0.
    if (event.what === 'holds' || event.what === 'sings' || event.what === 'crack') held.current++;
    const words = lineFor(event, newest.current, held.current);
    if (words !== undefined) setLine(words);
    const said = saidFor(event);
    if (said) setSays(said);
    if (event.what === 'heap') tell.complete(thingOf('glass-smash', event.round));
  };
  const { kept, newest, act, tell, stage, surface } = useToy(game, GLASS, onEvent);
  // The hint needs round 0 with no piece standing or lying, and any line that was set goes before
  // it.
  const untouched = kept.round === 0 && kept.standing.length + kept.lying.length === 0;

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={deedsFor(kept)}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => act(strikeFor, actionName as Deed)}
      />
      <Said>{says}</Said>
      <Line>{line ?? (untouched ? 'Tap the glass.' : undefined)}</Line>
    </Stage>
  );
}
