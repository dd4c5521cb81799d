import { useCallback, useMemo, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { drawWrap, freeHearts, freeWrap, paintHearts, paintWrap } from './art';
import { hasHearts, SHEET_SHAPE, sheetName } from './sheets';
import { type KeptRoll, leaveWrap, moveWrap, NEW_ROLL, newWrap, popNext, resting, stepWrap, touchWrap, type WrapEvent } from './sim';
import { answer, WRAP_SOUNDS } from './sounds';

/** `most` is the most air that was ever in one bubble: above 1, it has been found out that air can be moved. */
const FIRST = { ...NEW_ROLL, most: 1 };
/** After so many bangs somebody may like to hear of another way. */
const HINT_AFTER = 24;

/** A roll of bubble wrap without an end. Held down, a bubble gives its air to the next; a flat sheet is torn off. */
export default function BubbleWrap(game: OpenGame) {
  const area = useArea();
  const [first, keep] = useKept(game, FIRST);
  const kept = useRef(first);
  const [roll, setRoll] = useState<KeptRoll>(first);
  const { paused, complete, best, ...tell } = useGame(game);
  useSounds(WRAP_SOUNDS);

  const [place] = useState(() => placeSheet(game, area)); // in a window of another size a game opens anew
  const { dark } = game;
  const wrapping = useArt(
    useCallback((size: PlayArea) => paintWrap(dark, place.width, size), [dark, place.width]),
    freeWrap,
  );
  const [heartsFirst] = useState(() => hasHearts(first.sheet) || hasHearts(first.sheet + 1));
  const hearts = useArt(
    useCallback(() => paintHearts(dark, heartsFirst), [dark, heartsFirst]),
    freeHearts,
  );
  const art = useMemo(
    () => (wrapping && (hearts || !heartsFirst) ? { ...wrapping, heart: hearts?.heart ?? wrapping.round } : undefined),
    [wrapping, hearts, heartsFirst],
  );

  const onEvent = (event: WrapEvent) => {
    answer(event, tell);
    if (event.what === 'flat') complete();
    if ('air' in event && Math.round(event.air) > kept.current.most) {
      kept.current = { ...kept.current, most: Math.round(event.air) };
      best({ score: kept.current.most });
    }
    if (event.what !== 'changed') return;
    kept.current = { ...kept.current, ...event.kept };
    keep(kept.current);
    setRoll(event.kept);
  };
  const { act, picture, gesture } = useRestingScene(() => newWrap(first, place), stepWrap, drawWrap, HANDS, {
    art,
    paused,
    onEvent,
  });

  const left = roll.air.filter((air) => air > 0).length;
  const flat = roll.air.length > 0 && left === 0;
  const state = flat ? 'all flat' : roll.air.length ? `${left} of ${roll.air.length} left` : 'untouched';
  const curious = kept.current.most === 1 && roll.sheet < 2 && roll.air.length - left >= HINT_AFTER;
  return (
    <Stage game={game} ready={art !== undefined} portrait={(canvas) => art && drawWrap(canvas, newWrap(kept.current, place), area, art)}>
      <Surface
        gesture={gesture}
        picture={picture}
        accessible
        accessibilityRole="button"
        accessibilityLabel={`Sheet ${roll.sheet + 1}, ${sheetName(roll.sheet)}: ${state}`}
        accessibilityLiveRegion="polite"
        accessibilityActions={flat ? [{ name: 'activate', label: 'Tear it off' }] : POPPING}
        onAccessibilityAction={({ nativeEvent }) => {
          act(popNext, nativeEvent.actionName === 'row');
        }}
      />
      <Line>{flat ? 'All flat. Pull the sheet off.' : curious ? 'Hold one down, and its air slips into the next.' : undefined}</Line>
    </Stage>
  );
}

const POPPING = [
  { name: 'activate', label: 'Pop one' },
  { name: 'row', label: 'Pop a row' },
];

const HANDS = { down: touchWrap, move: moveWrap, up: leaveWrap, resting };

/** The sheet is as wide as the window, or as high as the room between the bars. */
function placeSheet({ top, bottom, host }: OpenGame, { width, height }: PlayArea) {
  const room = height * (1 - top - bottom);
  const across = Math.min(width, room / SHEET_SHAPE);
  return { left: (width - across) / 2, top: height * top, width: across, still: host.reduce_motion };
}
