/*
 * Puts the zip game on screen, where a drawn surface takes touches and accessibility actions and a
 * line of words answers them. ZIPPER bundles the simulation, drawing and hand functions for
 * useToy, and the events that come back through onEvent pick the sound, the line or the finished
 * state. While a sleeper is held in done, a button for the next jacket replaces the line, until
 * the 'next' event clears it.
 */
import { useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { useLine } from '../../shared/words/useLine';
import { freeZips, paintZips } from './art';
import { drawZips } from './draw';
import { downZips, moveZips, upZips } from './hands';
import { placeZips, type ZipPlace } from './places';
import { FIRST, type KeptZips, newZips, nextJacket, pullNext, resting, stepZips, type ZipEvent } from './sim';
import { useZipSounds, ZIP_SOUNDS } from './sounds';
import { twistOf } from './twists';
import { afterwards, beginning, CAUGHT, CRUMBS, FOUND, finished, INNER, labelOf, OUTER, TWISTED } from './words';

/** `day` is when it was last opened. */
type Kept = KeptZips & { day: string };

/**
 * Day keys are compared as strings, so they must sort in date order. The empty day of a first
 * start would sort before every key, hence its own check.
 */
const cameBack = ({ day, round, open }: Kept) => round > 0 && open === 0 && day !== '' && day < dayKey();

const ZIPPER = {
  sounds: ZIP_SOUNDS,
  first: { ...FIRST, day: '' } as Kept,
  place: placeZips,
  paint: paintZips,
  free: freeZips,
  // The night flag is worked out from the kept day, before the effect below overwrites that day
  // with today's.
  make: (kept: Kept, place: ZipPlace) => newZips({ ...kept, night: cameBack(kept) }, place),
  step: stepZips,
  draw: drawZips,
  hands: { down: downZips, move: moveZips, up: upZips, resting },
};

const OPENING = [{ name: 'activate', label: 'Open the next zip' }];
const ACTIONS = [...OPENING, { name: 'shut', label: 'Shut the last zip' }];

/** Behind each zip there is another, eight deep, and then somebody who sleeps. */
export default function Zipper(game: OpenGame) {
  const [line, setLine, times] = useLine();
  /** The jacket that has just been finished. */
  const [done, setDone] = useState<number>();
  // It reads newest, place, tell and answer, which are declared further down, so it may run only
  // after this render has passed them.
  const onEvent = (event: ZipEvent) => {
    answer(event);
    const { round } = newest.current;
    switch (event.what) {
      case 'teeth':
        // what a hint says holds a little longer than the first tooth
        return (line === beginning(round) || line === INNER || line === OUTER) && setLine(undefined);
      case 'caught':
        return setLine(CAUGHT);
      case 'refuses':
        // With open at 3, a refused zip 1 is already open and gets INNER, while zip 3 is still to
        // come and gets OUTER.
        return setLine(event.on < newest.current.open ? INNER : OUTER);
      case 'freed':
      case 'joins':
      case 'unsnaps':
        return setLine(undefined);
      case 'stops':
        return setLine(TWISTED[twistOf(round)]);
      case 'opened':
        if (event.on === place.zips.length - 1 && twistOf(round) !== 'inside' && round < 2) setLine(FOUND);
        return;
      case 'next':
        setDone(undefined);
        return setLine(beginning(round));
      case 'sleeps':
      case 'wakes':
        setLine(undefined);
        setDone(event.sleeper);
        tell.complete(finished(event.sleeper));
    }
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, ZIPPER, onEvent);
  const answer = useZipSounds(game, tell);

  useEffect(() => {
    if (!stage.ready) return;
    const { current } = newest;
    // This has to be read before keep stamps today's day, or cameBack would be false and CRUMBS
    // would not show.
    setLine(cameBack(current) ? CRUMBS : current.open ? undefined : beginning(current.round));
    keep({ day: dayKey() });
  }, [stage.ready, newest, keep, setLine]);

  const zips = place.zips.length;
  // Compared with undefined because sleeper 0 is a valid one.
  const ended = done !== undefined;
  return (
    <Stage {...stage} busy={ended ? undefined : { top: place.top + 1, bottom: place.bottom }}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={ended ? afterwards(done) : labelOf(kept.round, kept.open, zips)}
        accessibilityLiveRegion="polite"
        accessibilityActions={ended ? [] : kept.open ? ACTIONS : OPENING}
        onAccessibilityAction={({ nativeEvent }) => {
          // Every action name but 'shut' opens the next zip.
          act(pullNext, nativeEvent.actionName !== 'shut');
        }}
      />
      {ended ? <Onward say={afterwards(done)} label="Next jacket" onPress={() => act(nextJacket)} /> : <Line key={times}>{line}</Line>}
    </Stage>
  );
}
