import { useCallback, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { thingOf } from '../../finished';
import type { OpenGame } from '../../open';
import { useLean } from '../../shared/hand/useLean';
import { freeWet } from '../../shared/jet/film';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { drawCar, freeCar, paintCar } from './art';
import { carAt } from './cars';
import { layStage, type Place } from './room';
import { CAR } from './shipped';
import {
  type CarEvent,
  FIRST,
  helpCar,
  leanCar,
  leaveCar,
  moveCar,
  newWorld,
  resting,
  step,
  type Task,
  touchCar,
  turnCar,
  type World,
} from './sim';
import { CAR_SOUNDS, useCarSounds } from './sounds';

const HANDS = { down: touchCar, move: moveCar, up: leaveCar, resting };

const toyOf = (round: number) => ({
  sounds: CAR_SOUNDS,
  first: FIRST,
  place: layStage,
  busy: ({ y, scale, tools }: Place) => ({ top: y + 30 * scale, bottom: tools[0].y + 60 }),
  paint: (place: Place, looks: Parameters<typeof paintCar>[2]) => paintCar(round, place, looks),
  free: freeCar,
  make: newWorld,
  step,
  draw: drawCar,
  end: freeWet as (world: World) => void,
  hands: HANDS,
});

/** The next car drives in. */
function enter(world: World, next: World) {
  'worklet';
  freeWet(world);
  Object.assign(world, next);
}

/** What is said of a side, and what a double tap does to it. */
const STATES: Record<Task, readonly [state: string, action: string]> = {
  foam: ['muddy', 'Cover it with foam'],
  sponge: ['full of foam', 'Rub it with the sponge'],
  hose: ['rubbed', 'Hose it down'],
  cloth: ['clean, and under a veil of wax', 'Polish it'],
  shines: ['shining', 'Look at it'],
};
/** For those who wash their first side. */
const NEXT: Partial<Record<Task, string>> = {
  sponge: 'Now the sponge.',
  hose: 'Now the hose.',
  cloth: 'The wax is on. Rub till it shines.',
};

/** Four cars with four sides each: foam, sponge, hose and wax. Water races over the shine, and the car says thanks. */
export default function CarWash(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  /** The car whose number plate has been read. */
  const plate = useRef<number>(undefined);
  const onEvent = (event: CarEvent) => {
    answer(event);
    if (event.what === 'gone') setGone(true);
    if (event.what === 'side') {
      setLine(undefined);
      setSays(`Another side. It is ${STATES[event.task][0]}.`);
    }
    if (event.what !== 'task') return;
    const { task, sides } = event;
    setSays(task === 'shines' ? `This side shines. ${sides} of 4.` : `The side is ${STATES[task][0]}.`);
    if (task === 'shines') {
      tell.complete(thingOf('car-wash', round));
      const back = newest.current.side > 1;
      setLine(
        back && plate.current !== round ? `Its plate says ${car.plate}.` : sides < 4 ? 'Drag the floor: it has another side.' : undefined,
      );
      if (back) plate.current = round;
    } else setLine(round === 0 && sides === 0 ? NEXT[task] : undefined);
  };
  const { kept, newest, keep, place, act, tell, paused, stage, surface } = useToy(game, toy, onEvent);
  const answer = useCarSounds(game, tell);
  const shining = kept.sides.filter(({ task }) => task === 'shines').length;
  const [gone, setGone] = useState(shining === 4);
  const [before, takeLeave] = useLeaving(stage);
  const car = carAt(round);
  const task = kept.sides[kept.side]?.task ?? 'foam';
  /** The tools have gone, and another side waits. */
  const onward = task === 'shines' && shining < 4;
  const lean = useCallback((x: number, y: number) => act(leanCar, x, y), [act]);
  useLean(!paused && task === 'shines' && !gone, lean);

  useEntering(round, () => act(enter, newWorld(newest.current, place)));
  const next = () =>
    takeLeave(() => {
      keep({ ...FIRST, round: round + 1 });
      setRound(round + 1);
      setGone(false);
      setLine(undefined);
      setSays('');
    });

  const [x, floor] = [place.x + (CAR.width / 2) * place.scale, place.y + CAR.floor * place.scale];
  return (
    <Stage {...stage} busy={gone ? { top: place.y, bottom: floor + 90 * place.scale } : stage.busy}>
      <Surface {...surface} accessibilityLabel={gone ? 'Car wash, empty.' : `Car wash, ${car.name}. ${shining} of 4 sides shine.`}>
        {!gone && (
          <>
            <Spot
              label={`This side is ${STATES[task][0]}. ${STATES[task][1]}`}
              x={x}
              y={floor - 80 * place.scale}
              width={300 * place.scale}
              height={170 * place.scale}
              disabled={task === 'shines'}
              onActivate={() => act(helpCar)}
            />
            {!onward && (
              <Spot label="Turn the car" x={x} y={floor + 62 * place.scale} width={200} height={48} onActivate={() => act(turnCar)} />
            )}
          </>
        )}
      </Surface>
      {onward && (
        <View style={[styles.onward, { top: place.tools[0].y - 24 }]}>
          <Tool icon="rotate-right" label="Turn the car" ink={game.dark ? '#D6E6F2' : '#1F4258'} onPress={() => act(turnCar)} />
        </View>
      )}
      {gone ? (
        <Onward key={round} say={car.says} label="Next car" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line ?? (kept.sides.length === 0 ? car.begins : undefined)}</Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still />}
    </Stage>
  );
}

const styles = StyleSheet.create({ onward: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' } });
