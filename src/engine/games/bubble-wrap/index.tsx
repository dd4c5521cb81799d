import { useState } from 'react';
import type { OpenGame } from '../../open';
import type { Busy } from '../../shared/stage/room';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { drawWrap, freeWrap, paintWrap } from './art';
import { SHEET_SHAPE, sheetName } from './sheets';
import {
  leaveWrap,
  moveWrap,
  NEW_ROLL,
  newWrap,
  type Place,
  placeSheet,
  popNext,
  resting,
  stepWrap,
  touchWrap,
  type WrapEvent,
} from './sim';
import { answer, WRAP_SOUNDS } from './sounds';

const BUBBLE_WRAP = {
  sounds: WRAP_SOUNDS,
  /** `most` is the most air that was ever in one bubble: above 1, it has been found out that air can be moved. */
  first: { ...NEW_ROLL, most: 1 },
  place: placeSheet,
  paint: paintWrap,
  free: freeWrap,
  make: newWrap,
  step: stepWrap,
  draw: drawWrap,
  hands: { down: touchWrap, move: moveWrap, up: leaveWrap, resting },
};

/** After so many bangs somebody may like to hear of another way. */
const HINT_AFTER = 24;

/** So many that go with one bang are worth a word. */
const MANY = 5;

const POPPING = [
  { name: 'activate', label: 'Pop one' },
  { name: 'row', label: 'Pop a row' },
];

/** On a flat sheet there is room for words: the hand has the next one below it. */
const below = ({ top, width }: Place): Busy => ({ top: top + SHEET_SHAPE * width, bottom: Number.POSITIVE_INFINITY });

/** A roll of bubble wrap without an end. Held down, a bubble gives its air to the next; a flat sheet is torn off. */
export default function BubbleWrap(game: OpenGame) {
  const [took, setTook] = useState(0);
  const onEvent = (event: WrapEvent) => {
    answer(event, tell);
    if (event.what === 'took') setTook(event.others);
    if (event.what === 'flat') {
      tell.complete();
      tell.count('bubbles popped', newest.current.air.length);
    }
    if (!('air' in event) || Math.round(event.air) <= newest.current.most) return;
    keep({ most: Math.round(event.air) });
    tell.best({ score: newest.current.most });
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, BUBBLE_WRAP, onEvent);

  const left = kept.air.filter((air) => air > 0).length;
  const flat = kept.air.length > 0 && left === 0;
  const state = flat ? 'all flat' : kept.air.length ? `${left} of ${kept.air.length} left` : 'untouched';
  const curious = kept.most === 1 && kept.sheet < 2 && kept.air.length - left >= HINT_AFTER;
  const say = flat
    ? 'All flat. Pull the sheet off.'
    : took >= MANY
      ? `${took} others went with it.`
      : curious
        ? 'Hold one down, and its air slips into the next.'
        : undefined;
  return (
    <Stage {...stage} busy={flat ? below(place) : undefined}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={`Sheet ${kept.sheet + 1}, ${sheetName(kept.sheet)}: ${state}`}
        accessibilityLiveRegion="polite"
        accessibilityActions={flat ? [{ name: 'activate', label: 'Tear it off' }] : POPPING}
        onAccessibilityAction={({ nativeEvent }) => {
          act(popNext, nativeEvent.actionName === 'row');
        }}
      />
      <Line>{say}</Line>
    </Stage>
  );
}
