/*
 * Joins the garden to the screen. The toy hook gets the functions that make, step and draw a
 * garden and take its fingers; what happens in there comes back as events, which make sounds,
 * change the line of words or go into what is kept. Over the surface lie a label with actions, a
 * spot for the candle and one for each tool, so the garden can also be used without strokes. These
 * act through the same functions as fingers do, or through the helpers that rake and move stones.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { drawGarden, freeGarden, paintGarden } from './art';
import { leave, move, tapCandle, touch } from './hands';
import { type Help, help } from './help';
import { addMark, type Kept, NEW_GARDEN, openGarden } from './kept';
import { burnsIn, lampOn } from './lights';
import { busyIn, placesIn } from './places';
import { takeTool } from './raking';
import { resting, stepGarden } from './sim';
import { answer, GARDEN_SOUNDS } from './sounds';
import { CALLED, TOOL_NAMES } from './tools';
import { usePortrait } from './usePortrait';
import { useTidy } from './useTidy';
import type { GardenEvent, Place, Things } from './world';

const gardenIn = (dark: boolean) => ({
  sounds: GARDEN_SOUNDS,
  first: NEW_GARDEN,
  place: placesIn,
  busy: busyIn,
  // Darkness and the present time are handed in here, when a garden is opened; the time decides
  // whether something has happened since the last visit.
  make: (kept: Kept, place: Place) => openGarden(kept, place, dark, Date.now()),
  paint: paintGarden,
  free: freeGarden,
  step: stepGarden,
  draw: drawGarden,
  hands: { down: touch, move, up: leave, resting },
});
/**
 * Both are made once, outside the component, so that a new render hands over the same object and
 * not a fresh one.
 */
const BY_DAY = gardenIn(false);
const AT_NIGHT = gardenIn(true);

/** A tray of sand with five stones. It stays as it was left, but since then something small has happened in it. */
export default function ZenGarden(game: OpenGame) {
  const hiss = useHandSound('sand-hiss', game);
  const [line, setLine] = useState<string>();
  // Uses names that are only declared further down, so it may run only once this render has got
  // past them; called earlier it would throw.
  const onEvent = (event: GardenEvent) => {
    answer(event, { ...tell, hiss });
    if (event.what === 'half') tell.complete();
    // An event without words clears the line.
    if (event.what === 'says') setLine(event.words);
    // Builds on the newest state, not on the one of this render, or marks that come in between
    // would be lost. The time is renewed with each mark, as the hours away are counted from it.
    if (event.what === 'mark') keep({ ...addMark(newest.current, event.mark, event.on), left: Date.now() }, true);
    if (event.what === 'changed') tidyUp();
  };
  const toy = useToy(game, game.dark ? AT_NIGHT : BY_DAY, onEvent);
  const { kept, keep, newest, place, art, act, tell, stage, surface } = toy;
  const tidyUp = useTidy(newest, keep);
  const portrait = usePortrait(place, game.dark, art);
  // Counted from the corner of the sand, so the spot below adds left and top.
  const lamp = lampOn(place);

  return (
    <Stage {...stage} portrait={art && ((canvas) => portrait(canvas, newest.current))}>
      <Surface {...surface}>
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel={labelOf(kept.things)}
          accessibilityLiveRegion="polite"
          accessibilityActions={HELP}
          onAccessibilityAction={({ nativeEvent: { actionName } }) => {
            // The plain action stands for a line; the other names are passed on as they are, and
            // the cast does not check them.
            act(help, actionName === 'activate' ? 'line' : (actionName as Help));
          }}
          style={StyleSheet.absoluteFill}
        />
        <Spot
          label="Candle"
          x={place.left + lamp.x}
          y={place.top + lamp.y}
          width={44}
          selected={burnsIn(kept, game.dark)}
          onActivate={() => {
            act(tapCandle);
          }}
        />
        {TOOL_NAMES.map((tool, n) => (
          <Spot
            key={tool}
            label={CALLED[tool]}
            x={place.rack[n].x}
            y={place.rack[n].y + 10}
            width={72}
            height={56}
            selected={tool === (kept.things?.tool ?? 'rake')}
            onActivate={() => {
              act(takeTool, tool);
            }}
          />
        ))}
      </Surface>
      <Line>{line}</Line>
    </Stage>
  );
}

function labelOf({ raked = '', birds = [] }: Partial<Things> = {}) {
  // Each character is one cell, so "1100" gives 50%. Before anything is kept the text is empty,
  // and dividing by at least 1 gives 0% instead of NaN.
  const fresh = [...raked].filter((cell) => cell === '1').length / Math.max(1, raked.length);
  const sand = `Sand with five stones: ${Math.round(100 * fresh)}% has fresh lines`;
  return birds.length ? `${sand}, ${counted(birds.length, 'sparrow')}` : sand;
}

/**
 * Apart from the first, each name must be a kind of help, or the action rakes and moves nothing.
 */
const HELP = [
  { name: 'activate', label: 'Rake a line' },
  { name: 'ring', label: 'Rake a ring around a stone' },
  { name: 'stone', label: 'Move a stone' },
];
