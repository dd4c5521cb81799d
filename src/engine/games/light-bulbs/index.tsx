import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/kit/look/theme';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { NumberedSpot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { useLine } from '../../shared/words/useLine';
import { freeLamps, paintLamps } from './art';
import { drawLamps } from './draw';
import { ENOUGH, eveningOf, pictureOf } from './evenings';
import {
  type BulbEvent,
  FIRST,
  type Kept,
  leaveLamps,
  moveLamps,
  newLamps,
  nextEvening,
  type Place,
  placeBulbs,
  resting,
  stepLamps,
  switchAlone,
  touchLamps,
} from './sim';
import { answer, LAMP_SOUNDS } from './sounds';
import { beginning, CAT_IN, finished, lampLabel, MORE, night, puzzled, SEEN, TURN, wallLabel } from './words';

/** `day` is when it was last open. */
type Days = Kept & { day: string };

const catCameIn = ({ day, evening }: Days) => evening > 0 && day !== '' && day < dayKey();

const LIGHT_BULBS = {
  sounds: LAMP_SOUNDS,
  first: { ...FIRST, day: '' } as Days,
  place: placeBulbs,
  paint: (place: Place, looks: Parameters<typeof paintLamps>[1], kept: Days) => paintLamps(place, looks, catCameIn(kept)),
  free: freeLamps,
  make: (kept: Days, place: Place) => newLamps(kept, place, catCameIn(kept)),
  step: stepLamps,
  draw: drawLamps,
  hands: { down: touchLamps, move: moveLamps, up: leaveLamps, resting },
};

/** A line of words and the air around it, below the lamps. */
const WORDS = 44;

/** Seven lamps on cords, and a shelf whose shadows join into something else when one burns alone. */
export default function LightBulbs(game: OpenGame) {
  const [line, setLine, times] = useLine();
  const [shown, setShown] = useState<number[]>([]);
  /** The evening that has just ended. */
  const [dark, setDark] = useState<number>();
  const onEvent = (event: BulbEvent) => {
    answer(event, tell);
    const { evening, lit, seen } = newest.current;
    switch (event.what) {
      case 'click':
        setShown([]);
        return setLine(undefined);
      case 'joined':
        setLine(seen.length >= (evening ? place.hangs.length : ENOUGH) ? SEEN : undefined);
        return setShown((before) => (event.stands ? [...before, event.picture] : [event.picture]));
      case 'puzzled':
        return setLine(puzzled(evening, lit.length));
      case 'seats':
        return setLine(TURN);
      case 'fits':
        keep({ fits: true });
        return setLine(undefined);
      case 'rabbit':
        return setLine(undefined);
      case 'next':
        setDark(undefined);
        return setLine(beginning(evening));
      case 'dark':
        setShown([]);
        if (!event.night) return setLine(MORE);
        setDark(event.evening);
        tell.complete(finished(event.picture));
    }
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, LIGHT_BULBS, onEvent);
  const pull = useCallback((lamp: number) => void act(switchAlone, lamp), [act]);

  useEffect(() => {
    if (!stage.ready) return;
    const { current } = newest;
    const { lit, evening } = current;
    // it was on the wall already when the game was left
    if (lit.length === 1 && eveningOf(evening) !== 'aside') setShown([pictureOf(lit[0], evening, place.hangs.length)]);
    setLine(catCameIn(current) ? CAT_IN : lit.length ? undefined : beginning(evening));
    keep({ day: dayKey() });
  }, [stage.ready, newest, keep, place, setLine]);

  const ended = dark !== undefined;
  const stray = eveningOf(kept.evening) === 'loose' && !kept.fits;
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        <View
          accessible
          accessibilityLabel={ended ? night(dark) : wallLabel(kept.lit.length, shown)}
          accessibilityLiveRegion="polite"
          style={styles.wall}
        />
        {place.hangs.map(({ x, long }, n) => (
          <NumberedSpot
            key={x}
            n={n}
            label={lampLabel(n, kept.lit.includes(n), stray)}
            selected={kept.lit.includes(n)}
            x={x}
            y={long}
            width={54 * place.bulb}
            onChoose={pull}
          />
        ))}
      </Surface>
      {ended ? (
        <Onward say={night(dark)} label="Next evening" onPress={() => act(nextEvening)} style={[styles.onward, { top: place.bare }]} />
      ) : (
        <Line key={times} game={{ bottom: 1 - (place.bare + WORDS) / place.height }}>
          {line}
        </Line>
      )}
    </Stage>
  );
}

const styles = StyleSheet.create({
  wall: { position: 'absolute', width: 1, height: 1, pointerEvents: 'none' },
  onward: { position: 'absolute', left: space.lg, right: space.lg, gap: space.sm, alignItems: 'center', pointerEvents: 'box-none' },
});
