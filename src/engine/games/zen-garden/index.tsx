import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/board/Spot';
import { useHandSound } from '../../shared/hand/useHandSound';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { drawGarden, freeGarden, paintGarden } from './art';
import { newBird } from './bird';
import { leave, move, takeTool, tapCandle, touch } from './hands';
import { type Help, help } from './help';
import { addMark, enter, type Kept, NEW_GARDEN, tidy } from './kept';
import { candleBurns, hourOf, lampOn } from './lights';
import { placesIn } from './places';
import { resting, stepGarden } from './sim';
import { answer, GARDEN_SOUNDS } from './sounds';
import { CALLED, TOOL_NAMES, type Tool } from './tools';
import { usePortrait } from './usePortrait';
import { type GardenEvent, newGarden, type Things } from './world';

/** A tray of sand with five stones. It stays as it was left, but since then something small has happened in it. */
export default function ZenGarden(game: OpenGame) {
  const area = useArea();
  const [place] = useState(() => placesIn(area, game)); // in a window of another size a game opens anew
  const [first, keep] = useKept<Kept>(game, NEW_GARDEN);
  const [{ kept: found, says, bird }] = useState(() => enter(first, place, Date.now()));
  const [hour] = useState(() => hourOf(game.dark, new Date().getHours()));
  const kept = useRef(found);
  const known = useRef(found.marks.length);
  const [things, setThings] = useState(found.things);
  const [touched, setTouched] = useState(false);
  const [burns, setBurns] = useState(() => candleBurns(hour));
  const { paused, complete, ...tell } = useGame(game);
  const hiss = useHandSound('sand-hiss', game);
  useSounds(GARDEN_SOUNDS);

  const art = useArt(
    useCallback((size: PlayArea) => paintGarden(size, place, hour, kept.current.marks), [place, hour]),
    freeGarden,
  );
  const ready = art !== undefined;
  useEffect(() => {
    if (ready) keep(kept.current); // what has happened has happened, also if nobody rakes
  }, [ready, keep]);

  const onEvent = (event: GardenEvent) => {
    answer(event, { ...tell, hiss });
    if (event.what === 'half') complete();
    if (event.what === 'lit' || event.what === 'out') setBurns(event.what === 'lit');
    if (event.what === 'mark') {
      if (event.mark.by !== 'bird') setTouched(true);
      kept.current = addMark(kept.current, event.mark, event.on);
    }
    if (event.what === 'changed') {
      setThings(event.things);
      const next = tidy({ ...kept.current, things: event.things }, known.current);
      if (next.marks.length < kept.current.marks.length) known.current = next.marks.length;
      kept.current = next;
    }
    if (event.what !== 'mark' && event.what !== 'changed') return;
    kept.current = { ...kept.current, left: Date.now() };
    keep(kept.current);
  };
  const portrait = usePortrait(place, hour, art);
  const make = () => ({ ...newGarden(place, kept.current.things, burns), bird: bird && newBird(bird) });
  const { act, picture, gesture } = useRestingScene(make, stepGarden, drawGarden, HANDS, { art, paused, onEvent });
  const take = (tool: Tool) => {
    act(takeTool, tool);
  };

  return (
    <Stage game={game} ready={ready} portrait={(canvas) => portrait(canvas, kept.current)}>
      <Surface gesture={gesture} picture={picture}>
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel={`Sand with five stones: ${freshShare(things)}% has fresh lines`}
          accessibilityLiveRegion="polite"
          accessibilityActions={HELP}
          onAccessibilityAction={({ nativeEvent: { actionName } }) => {
            act(help, actionName === 'activate' ? 'line' : (actionName as Help));
          }}
          style={StyleSheet.absoluteFill}
        />
        <Spot
          label="Candle"
          x={place.left + lampOn(place).x}
          y={place.top + lampOn(place).y}
          width={44}
          selected={burns}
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
            selected={tool === (things?.tool ?? 'rake')}
            onActivate={() => take(tool)}
          />
        ))}
      </Surface>
      {/* Over the sand: the tools below it have to be seen. */}
      <Line game={{ ...game, bottom: 1 - (place.top + place.height) / area.height }}>
        {touched || !ready
          ? undefined
          : (says ?? (found.evenings < 2 && !freshShare(found.things) ? 'Draw the rake through the sand.' : undefined))}
      </Line>
    </Stage>
  );
}

const freshShare = (things?: Things) => {
  const cells = things?.raked ?? '';
  return Math.round((100 * [...cells].filter((cell) => cell === '1').length) / Math.max(1, cells.length));
};

const HELP = [
  { name: 'activate', label: 'Rake a line' },
  { name: 'ring', label: 'Rake a ring around a stone' },
  { name: 'stone', label: 'Move a stone' },
];

const HANDS = { down: touch, move, up: leave, resting };
