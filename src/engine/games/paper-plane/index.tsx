/*
 * Joins the plane's world to the screen. useToy gets the functions that make, step, draw and touch
 * the world, and hands its events back to a callback here. That callback keeps the progress and
 * copies what the words and buttons need into `now`, from which the rest is rendered. Changes in
 * the other direction go to the world through act.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAmbient } from '@/kit/sound/sound';
import { dayKey, useToday } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { type Looks, useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Tool } from '../../shared/words/Tool';
import { freeArt, paintArt } from './art';
import { drawWorld } from './draw';
import { goOn, HANDS, takeSheet } from './hands';
import { Letters } from './Letters';
import { Result } from './Result';
import { stepWorld } from './sim';
import { answer, PLANE_SOUNDS } from './sounds';
import { labelFor, lineFor, startOf } from './words';
import { FIRST, type Kept, newWorld, postOn, viewIn, type World } from './world';

const PLANE = {
  sounds: PLANE_SOUNDS,
  first: FIRST,
  place: viewIn,
  paint: (view: ReturnType<typeof viewIn>, { dark }: Looks) => paintArt(view, dark),
  free: freeArt,
  // The sill is worked out here for the day the world is made; clearSill sets it again once the
  // letters are closed.
  make: (kept: Kept, view: ReturnType<typeof viewIn>) => newWorld(view, kept, postOn(kept, dayKey()).sill),
  step: stepWorld,
  draw: drawWorld,
  hands: HANDS,
};

/**
 * Height of the row of tools; the line of words is lifted by as much, so the two do not overlap.
 */
const TOOLS = 52;

/** Folded with four strokes and thrown off the sill: somewhere over the roofs one window is lit. */
export default function PaperPlane(game: OpenGame) {
  const [rush, setRush] = useState(0);
  const [reading, setReading] = useState(false);
  // The callback uses setNow, which is declared further down because startOf needs `kept` from
  // this very call. That works as long as no event arrives before the render has got that far.
  const { kept, newest, keep, place, act, tell, paused, stage, surface } = useToy(game, PLANE, (event) => {
    answer(event, tell);
    const { what } = event;
    // Rounded to halves, so the wind changes in steps and not with every small change of pace: 1.1
    // gives 1, and 0.4 gives 0, which is silence.
    if (what === 'air') setRush(Math.round(2 * event.pace ** 2) / 2);
    if (what === 'crease') setNow((was) => ({ ...was, folds: was.folds + 1 }));
    if (what === 'folded') setNow((was) => ({ ...was, phase: 'ready', wing: event.kept.wing }));
    if (what === 'throw') setAsked(false);
    if (what === 'throw' || what === 'on') setNow((was) => ({ ...was, phase: 'flying' }));
    if (what === 'home') setNow((was) => ({ ...was, phase: 'ready' }));
    if (what !== 'landed') return;
    const { metres, window, finder } = event;
    // Taken before keep writes the new best: with 80 kept and 95 flown, 95 is stored, while the
    // result still compares with 80. An equal distance is no new best.
    const { best: before, reached } = newest.current;
    keep({ flight: null, best: Math.max(before, metres), reached: window ? [...reached, dayKey()] : reached });
    setNow((was) => ({ ...was, phase: 'landed', metres, window, finder, before, flights: was.flights + 1 }));
    tell.complete();
    if (metres > before) tell.best({ score: metres });
  });
  const [now, setNow] = useState(() => startOf(kept));
  const { phase, metres, before } = now;
  useAmbient(game.host.sound && !paused && rush > 0 && phase === 'flying' ? 'wind' : undefined, 0.1 * rush);

  const { answers, sill } = postOn(kept, dayKey(useToday()));
  const [asked, setAsked] = useState(false);
  const { width, height } = place;
  return (
    <Stage {...stage} portrait={phase === 'flying' ? undefined : stage.portrait}>
      <Surface {...surface}>
        <Spot
          label={labelFor(now, kept)}
          x={width / 2}
          y={height / 2}
          width={width}
          height={height - place.top - place.bottom}
          onActivate={() => act(goOn)}
        />
      </Surface>
      {phase === 'landed' && <Result metres={metres} before={before} top={place.top + 34} />}
      <Line game={{ bottom: (place.bottom + TOOLS) / height }}>{asked ? 'Sealed. It opens tomorrow.' : lineFor(now, kept, sill)}</Line>
      {now.flights > 0 && (phase === 'ready' || phase === 'landed') && (
        <View style={[styles.tools, { bottom: place.bottom }]}>
          <Tool
            icon="file-outline"
            label="New sheet"
            ink="#FFFFFF"
            onPress={() => {
              // The wing is forgotten in what is kept, in `now` and in the world; all three have
              // to agree that there is a sheet to fold.
              keep({ wing: null });
              setNow((was) => ({ ...was, phase: 'folding', folds: 0 }));
              act(takeSheet);
            }}
          />
          {answers > 0 && (
            <Tool icon="email-outline" label={sill === 'come' ? 'An answer!' : 'Answers'} ink="#FFFFFF" onPress={() => setReading(true)} />
          )}
          {sill === 'sealed' && phase === 'ready' && (
            <Tool icon="email-seal-outline" label="Tomorrow" ink="#FFFFFF" onPress={() => setAsked(true)} />
          )}
        </View>
      )}
      <Letters
        count={answers}
        first={kept.read < answers ? kept.read : answers - 1}
        still={game.host.reduce_motion}
        visible={reading}
        onClose={() => {
          // This has to come before the sill is worked out, as postOn compares the count of read
          // answers with those that are open. With the old count the sill would still say that one
          // has come.
          keep({ read: answers });
          act(clearSill, postOn(newest.current, dayKey()).sill);
          setReading(false);
        }}
      />
    </Stage>
  );
}

/**
 * Sets whatever postOn found, which need not be nothing: an answer reached today stays there
 * sealed.
 */
function clearSill(world: World, sill: World['sill']) {
  'worklet';
  world.sill = sill;
}

/**
 * The row spans the whole width, but box-none lets touches beside the buttons through to what lies
 * below.
 */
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
