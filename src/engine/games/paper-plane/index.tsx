import { useCallback, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useArt } from '@/kit/canvas/scene';
import { useArea } from '@/kit/frame/area';
import { useAmbient, useSounds } from '@/kit/sound/sound';
import { dayKey, useToday } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/board/Spot';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { Tool } from '../../shared/words/Tool';
import { freeArt, paintArt } from './art';
import { drawWorld } from './draw';
import { goOn, HANDS, takeSheet } from './hands';
import { Letters } from './Letters';
import { Result } from './Result';
import { stepWorld } from './sim';
import { answer, PLANE_SOUNDS } from './sounds';
import { WINDOWS } from './town';
import { labelFor, lineFor, type Now } from './words';
import { ACROSS, FIRST, type Kept, newWorld, type PlaneEvent, type View as Room, type World } from './world';

const TOOLS = 52;

/** Folded with four strokes and thrown off the sill: somewhere over the roofs one window is lit. */
export default function PaperPlane(game: OpenGame) {
  const area = useArea();
  const today = dayKey(useToday());
  const { dark, host } = game;
  const [room] = useState((): Room => {
    const { width, height } = area; // in a window of another size a game opens anew
    return { width, height, top: height * game.top, bottom: height * game.bottom, scale: width / ACROSS, still: host.reduce_motion };
  });
  const art = useArt(
    useCallback(() => paintArt(room, dark), [room, dark]),
    freeArt,
  );
  const [first, keep] = useKept<Kept>(game, FIRST);
  const kept = useRef(first);
  const [now, setNow] = useState<Now>(() => startOf(first));
  const [reading, setReading] = useState(false);
  const { paused, complete, best, ...tell } = useGame(game);
  const [rush, setRush] = useState(0);
  useAmbient(host.sound && !paused && rush > 0 && now.phase === 'flying' ? 'wind' : undefined, 0.1 * rush);
  useSounds(PLANE_SOUNDS);

  const { reached, read } = kept.current;
  const answers = Math.min(WINDOWS, reached.filter((day) => day < today).length);
  const save = (change: Partial<Kept>) => {
    kept.current = { ...kept.current, ...change };
    keep(kept.current);
  };

  const onEvent = (event: PlaneEvent) => {
    answer(event, tell);
    const { what } = event;
    if (what === 'air') setRush(Math.round(2 * event.pace ** 2) / 2);
    if (what === 'flight') save({ flight: event.flight });
    if (what === 'crease') setNow((was) => ({ ...was, folds: was.folds + 1 }));
    if (what === 'folded') {
      save({ wing: event.wing });
      setNow((was) => ({ ...was, phase: 'ready', wing: event.wing }));
    }
    if (what === 'throw' || what === 'on') setNow((was) => ({ ...was, phase: 'flying' }));
    if (what === 'home') setNow((was) => ({ ...was, phase: 'ready' }));
    if (what !== 'landed') return;
    const { metres, window, finder } = event;
    const before = kept.current.best;
    save({ flight: null, best: Math.max(before, metres), reached: window ? [...kept.current.reached, today] : kept.current.reached });
    setNow((was) => ({ ...was, phase: 'landed', metres, window, finder, before, flights: was.flights + 1 }));
    complete();
    if (metres > before) best({ score: metres });
  };
  const make = () => newWorld(room, kept.current, answers > read);
  const { act, picture, gesture } = useRestingScene(make, stepWorld, drawWorld, HANDS, { art, paused, onEvent });

  const { phase, metres, before } = now;
  const resting = phase === 'ready' || phase === 'landed';
  const lifted = { ...game, bottom: game.bottom + TOOLS / area.height };
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={art && phase !== 'flying' ? (canvas) => drawWorld(canvas, make(), area, art) : undefined}
    >
      <Surface gesture={gesture} picture={picture}>
        <Spot
          label={labelFor(now, kept.current)}
          x={area.width / 2}
          y={area.height / 2}
          width={area.width}
          height={area.height * (1 - game.top - game.bottom)}
          onActivate={() => act(goOn)}
        />
      </Surface>
      {phase === 'landed' && <Result metres={metres} before={before} top={room.top + 34} />}
      <Line game={lifted}>{lineFor(now, kept.current)}</Line>
      {resting && (
        <View style={[styles.tools, { bottom: room.bottom }]}>
          <Tool
            icon="file-outline"
            label="New sheet"
            ink="#FFFFFF"
            onPress={() => {
              save({ wing: null });
              setNow((was) => ({ ...was, phase: 'folding', folds: 0 }));
              act(takeSheet);
            }}
          />
          {answers > 0 && (
            <Tool icon="email-outline" label={answers > read ? 'An answer!' : 'Answers'} ink="#FFFFFF" onPress={() => setReading(true)} />
          )}
        </View>
      )}
      <Letters
        count={answers}
        first={read < answers ? read : answers - 1}
        still={host.reduce_motion}
        visible={reading}
        onClose={() => {
          save({ read: answers });
          act(clearSill);
          setReading(false);
        }}
      />
    </Stage>
  );
}

function clearSill(world: World) {
  'worklet';
  world.letter = false;
}

function startOf({ wing, flight, best }: Kept): Now {
  const phase = flight ? 'held' : wing === null ? 'folding' : 'ready';
  return { phase, wing, folds: 0, metres: 0, window: false, before: best, flights: best > 0 ? 3 : 0 };
}

const styles = StyleSheet.create({
  tools: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: TOOLS,
    flexDirection: 'row',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
});
