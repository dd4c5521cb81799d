import { useEffect, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawWater, freeWater, paintWater } from './art';
import { busyOn, placeTable, type Table, toScreen } from './basin';
import { drip, dropAt, leaveWater, moveWater, sendDuck, touchWater } from './hands';
import { CORNERS, DUCK, FIRST, type Kept, roundAt, START } from './rounds';
import { resting, stepWater } from './sim';
import { answer, RIPPLE_SOUNDS } from './sounds';
import { beginning, canShow, ending, FOUND, labelFor, nearly, PLACES, REST, saidOf, there } from './words';
import { newWater, pour, type RippleEvent } from './world';

const WATER_RIPPLES = {
  sounds: RIPPLE_SOUNDS,
  first: FIRST,
  place: placeTable,
  busy: busyOn,
  paint: paintWater,
  free: freeWater,
  make: (kept: Kept, table: Table, still: boolean) => newWater(kept, table, still, dayKey()),
  step: stepWater,
  draw: drawWater,
  hands: { down: touchWater, move: moveWater, up: leaveWater, resting },
};

/** So long nobody touches the water until a drop falls from the bell; and so often, until somebody does. */
const DRIPS_MS = [8000, 12_000, 20_000];

/** After so many drops without a bell somebody is shown the place as soon as the water is left alone. */
const PUZZLED = 5;
const SOON_MS = 2200;

/** For the words about what lies in the bowls; then come those about the basin. */
const READING_MS = 6000;

/** An oval basin. Rings from one of two places in it meet again in the other, where a bell hangs; then they stand still, as a glaze. */
export default function WaterRipples(game: OpenGame) {
  const { after } = useTimers();
  const [says, setSays] = useState('');
  const [hint, setHint] = useState<string>();
  const onEvent = (event: RippleEvent) => {
    answer(event, tell, after);
    if (event.what === 'touch') {
      shows.current = false;
      wait();
    }
    if (event.what === 'splash' && event.kept && !shows.current) {
      if (++tries.current === PUZZLED && canShow(kept)) setHint(REST);
      wait();
    }
    if (event.what === 'setting') tell.complete();
    if (event.what === 'bell') {
      tries.current = 0;
      setHint(undefined);
    }
    if (event.what === 'leap' && event.meant) {
      const waits = roundAt(kept.round).bells.includes(event.heart) && !kept.rung.includes(event.heart);
      if (waits && event.high < 0.95) setHint(nearly(kept));
      else if (!waits && shows.current) setHint(there(kept));
    }
    const said = saidOf(event);
    if (said) setSays(said);
  };
  const { kept, keep, place, act, tell, stage, surface } = useToy(game, WATER_RIPPLES, onEvent);
  const { basin } = place;

  const tries = useRef(0);
  const shows = useRef(false);
  const waiting = useRef<() => void>(undefined);
  const wait = (nth = 0) => {
    waiting.current?.();
    if (nth < DRIPS_MS.length) {
      waiting.current = after(tries.current >= PUZZLED ? SOON_MS : DRIPS_MS[nth], () => {
        tries.current = 0;
        shows.current = true;
        act(drip);
        wait(nth + 1);
      });
    }
  };
  const begin = useRef(wait);
  useEffect(() => {
    if (stage.ready) begin.current();
  }, [stage.ready]);

  const [found, setFound] = useState(() => kept.bowls.some(({ day }) => day < dayKey() && day >= kept.told));
  useEffect(() => {
    if (!found || !stage.ready) return;
    keep({ told: dayKey() });
    return after(READING_MS, () => setFound(false));
  }, [found, keep, stage.ready, after]);

  const next = () => {
    const { round, drops, bowls } = kept;
    const others = bowls.filter((bowl) => bowl.round % CORNERS !== round % CORNERS);
    keep({ round: round + 1, rung: [], duck: START, drops: [], set: false, bowls: [...others, { round, drops, day: dayKey() }] });
    setHint(undefined);
    act(pour, roundAt(round + 1));
    wait();
  };

  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        {!kept.set &&
          PLACES.map(({ label, x, y }) => {
            const [col, row] = [(1 + 0.7 * x) * (basin.cols / 2), basin.rows / 2 + y * basin.heart];
            const at = toScreen(basin, col, row);
            return (
              <Spot key={label} label={`Let a drop fall at the ${label}`} {...at} width={64} onActivate={() => act(dropAt, col, row)} />
            );
          })}
        {!kept.set && roundAt(kept.round).bells.includes(DUCK) && (
          <Spot label="Send the duck to the other end" x={basin.x} y={basin.y + 70} width={48} onActivate={() => act(sendDuck)} />
        )}
      </Surface>
      {kept.set ? (
        <Onward key={kept.round} say={ending(kept)} label="Next basin" onPress={next} />
      ) : (
        <Line>{found ? FOUND : (hint ?? beginning(kept))}</Line>
      )}
      <Said>{says}</Said>
    </Stage>
  );
}
