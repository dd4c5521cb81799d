/*
 * Joins the simulated keyboard to the screen, to what is kept, to sound and to spoken labels.
 * `useToy` takes the functions that make, step, draw and touch the typing, and `onEvent` hears
 * what comes of it. That handler stores pages and chooses the line of words, while `lies` and
 * `old` decide which page the label reads out and which actions are offered. Once the stage is
 * ready, an effect stores what the night has added and notes the day.
 */
import { useEffect, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { useLine } from '../../shared/words/useLine';
import { freeKeys, paintKeys } from './art';
import { drawKeys } from './draw';
import { downTyping, moveTyping, upTyping } from './hands';
import { LETTERS, wayOf } from './letters';
import { overnight } from './overnight';
import type { Written } from './page';
import { type KeyPlace, placeKeys, placeOf } from './places';
import { FIRST, type KeptTyping, newTyping, nextLetter, putBack, resting, stepTyping, type TypingEvent, takeOut, typeLine } from './sim';
import { KEY_SOUNDS, useKeySounds } from './sounds';
import { afterwards, BEGIN, FULL, labelOf, nameOf, OVERNIGHT, readPage, WAITS } from './words';

/** `drawer` holds what was finished, the newest last; `day` is when it was last played. */
type Kept = KeptTyping & { day: string; drawer: Written[] };

const CLICKY_KEYS = {
  sounds: KEY_SOUNDS,
  first: { ...FIRST, day: '', drawer: [] } as Kept,
  place: placeKeys,
  paint: paintKeys,
  free: freeKeys,
  // The night's line is added before the typing is made, so the sheet shows it from the start.
  // Nothing is stored here; the effect below does that.
  make: (kept: Kept, place: KeyPlace) => newTyping(overnight(kept, dayKey()), place, kept.drawer),
  step: stepTyping,
  draw: drawKeys,
  hands: { down: downTyping, move: moveTyping, up: upTyping, resting },
};

/** A keyboard that writes letters of its own, whatever is pressed. */
export default function ClickyKeys(game: OpenGame) {
  const [line, setLine, times] = useLine();
  /** The letter that has just been finished, or one that was taken out of the slot. */
  const [lies, setLies] = useState<Written>();
  const [old, setOld] = useState<Written>();
  // A ref, as the count is not shown until the letter is finished and need not render anything.
  const pressed = useRef(0);
  const onEvent = (event: TypingEvent) => {
    // `answer` is declared further down, because it needs `tell` from `useToy`, which in turn
    // needs this handler. So no event may be handled before the render has got that far.
    answer(event);
    switch (event.what) {
      case 'down':
        if (!event.alone) pressed.current++;
        return setLine(undefined);
      case 'wrote':
        return keep({ ...event.page, typed: event.typed }, event.typed > 1);
      case 'waits':
        keep({}); // the label tells what is on the sheet by now
        return setLine(WAITS[event.for]);
      case 'line':
        return setLine(undefined);
      case 'took':
        return setOld(event.page);
      case 'gave':
        return setOld(undefined);
      case 'next':
        setLies(undefined);
        return setLine(wayOf(newest.current.letter) === 'strips' ? FULL : undefined);
      case 'lies':
        // With 40 letters in the list, the drawer holds 40 pages, and a 41st pushes out the
        // oldest.
        keep({ drawer: [...newest.current.drawer, event.page].slice(-LETTERS.length) });
        setLies(event.page);
        tell.complete(nameOf(event.page.letter));
        tell.count('keys pressed', pressed.current);
        pressed.current = 0;
    }
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, CLICKY_KEYS, onEvent);
  const answer = useKeySounds(game, tell);

  useEffect(() => {
    if (!stage.ready) return;
    const { current } = newest;
    const found = overnight(current, dayKey());
    // `overnight` hands back the same object when it adds nothing, so comparing identity is
    // enough.
    if (found !== current) setLine(OVERNIGHT);
    else if (current.letter === 0 && current.typed === 0) setLine(BEGIN);
    // The day is stored even if nothing was added: `overnight` then finds `day` equal to today and
    // adds no second line before tomorrow.
    keep({ ...found, day: dayKey() });
  }, [stage.ready, newest, keep, setLine]);

  const read = lies ?? old;
  const actions = [
    ...(lies ? [] : [{ name: 'activate', label: old ? 'Put it back' : 'Type a line' }]),
    ...(kept.drawer.length && !lies ? [{ name: 'drawer', label: old ? 'Read the one before it' : 'Read the last letter' }] : []),
  ];
  return (
    <Stage {...stage} busy={placeOf(place, lies)}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={read ? `${nameOf(read.letter)}: ${readPage(read)}` : labelOf(readPage(kept, kept.typed))}
        accessibilityLiveRegion="polite"
        accessibilityActions={actions}
        onAccessibilityAction={({ nativeEvent }) => {
          // The drawer is asked for by name, so it has to be tested first; anything else puts an
          // old page back if one is out, and otherwise types.
          act(nativeEvent.actionName === 'drawer' ? takeOut : old ? putBack : typeLine);
        }}
      />
      {lies ? (
        <Onward say={afterwards(lies.letter)} label="Next letter" onPress={() => act(nextLetter)} />
      ) : (
        <Line key={times}>{line}</Line>
      )}
    </Stage>
  );
}
