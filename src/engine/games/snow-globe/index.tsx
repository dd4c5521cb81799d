/*
 * Joins the globe to the stage, its sounds, its words and what is kept between openings. useToy
 * gets the game's parts and returns the kept state and act, through which gestures for those who
 * can't see the globe reach it. Events come back the other way, to be heard, shown as a line,
 * spoken or kept.
 */
import { useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { freeGlobe, paintGlobe } from './art';
import { drawGlobe } from './draw';
import { busyOn, FIRST, type GlobeEvent, type Kept, newGlobe, type Place, placeGlobe } from './globe';
import { HANDS, knockBlindly } from './hands';
import { KEY_AT } from './looks';
import { changeVillage, dropBlindly, lookRound, setLate, shakePhone, stepGlobe, windKey } from './sim';
import { GLOBE_SOUNDS, useGlobeSounds } from './sounds';
import { heardFor, labelFor, lineFor } from './words';

/** When the village goes to bed, and when the next evening begins, as hours of the clock. */
const BEDTIME = 22;
/**
 * Late runs over midnight, from 22 to 5, hence the "or" below. The same hours are taken off for
 * the evening's day: 2 at night becomes 21 of the day before, so both sides of midnight share one
 * evening.
 */
const MORNING = 5;
const isLate = (now = new Date()) => now.getHours() >= BEDTIME || now.getHours() < MORNING;
/** An evening ends in the morning. */
const eveningOf = (now = new Date()) => dayKey(new Date(now.getTime() - MORNING * 3_600_000));

const SNOW_GLOBE = {
  sounds: GLOBE_SOUNDS,
  first: FIRST,
  place: placeGlobe,
  busy: busyOn,
  paint: paintGlobe,
  free: freeGlobe,
  make(kept: Kept, place: Place, still: boolean) {
    const late = isLate();
    // Lights that went out stay out only within the same evening: closed at 23 and opened at 1,
    // they are still dark, but by the next evening all start lit again.
    return newGlobe(late && kept.evening === eveningOf() ? kept : { ...kept, out: 0 }, place, still, late);
  },
  step: stepGlobe,
  draw: drawGlobe,
  rehearses: 0.8,
  hands: HANDS,
};

/** A village under glass. Each fall of snow leaves something behind: forty times something new, and always somebody who has moved on. */
export default function SnowGlobe(game: OpenGame) {
  // Undefined until an event sets it; until then the first hint may show, if no snow has fallen
  // and none is in the air.
  const [line, setLine] = useState<string>();
  const [heard, setHeard] = useState('');
  const onEvent = (event: GlobeEvent) => {
    answer(event);
    if (event.what === 'shaken') {
      act(setLate, isLate());
      setLine('');
    }
    // Without this, make couldn't tell tonight's dark windows from those of an earlier evening.
    if (event.what === 'asleep') keep({ evening: eveningOf() });
    if (event.what === 'settled') tell.complete();
    setLine((before) => lineFor(event, newest.current) ?? before);
    setHeard((before) => heardFor(event) ?? before);
  };
  // onEvent uses these names and the answer made next, so it must not be called before this render
  // has passed both.
  const { kept, newest, keep, place, art, act, tell, paused, stage, surface } = useToy(game, SNOW_GLOBE, onEvent);
  const answer = useGlobeSounds(game, tell);
  useEffect(() => (paused ? undefined : onShake(() => act(shakePhone))), [paused, act]);

  // Overnight it has snowed in there, too.
  const { day, falls } = kept;
  // Waits for the pictures, and keeps the day before changing anything, so later runs on the same
  // day stop early. Three days away still bring one change, and a village without a fall gets
  // none.
  useEffect(() => {
    const today = dayKey();
    if (!art || day === today) return;
    keep({ day: today });
    if (falls > 0) act(changeVillage);
  }, [art, day, falls, keep, act]);

  /** Places and sizes of the globe, for those who don't see it. */
  const at = (x: number, y: number, width: number, height: number) => ({
    x: place.x + x * place.scale,
    y: place.y + y * place.scale,
    width: width * place.scale,
    height: height * place.scale,
  });
  // The spots need no aim: the blind knock and drop choose their own target, and the key's spot
  // calls what a tap on the key calls.
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        <Spot label={`${labelFor(kept)} Shake it`} {...at(0, -200, 240, 150)} onActivate={() => act(shakePhone)} />
        <Spot label="Knock on the glass" {...at(0, -66, 240, 110)} onActivate={() => act(knockBlindly)} />
        <Spot label="Look round it" {...at(0, 22, 270, 60)} onActivate={() => act(lookRound)} />
        <Spot label="Let a ball of snow drop" {...at(0, 64, 240, 24)} onActivate={() => act(dropBlindly)} />
        <Spot label="Wind the key" {...at(0, KEY_AT, 90, 60)} onActivate={() => act(windKey)} />
      </Surface>
      <Line>{line ?? (falls === 0 && kept.air === 0 ? 'Give it a flick.' : undefined)}</Line>
      <Said>{heard}</Said>
    </Stage>
  );
}
