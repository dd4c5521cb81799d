/*
 * Joins the tray to the screen: `useToy` runs the functions listed in DICE_TRAY, and the component
 * adds words, buttons and touchable spots. Changes to the running tray go through `act`, while
 * `kept` is the lasting state that the view is built from. Events come back to `onEvent`, which
 * answers them with sounds, results, the line of text and the offer of a next box. Whether that
 * offer shows depends on both `ended` and `kept.over`.
 */
import { useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Offers, Row } from '../../shared/words/Row';
import { Tool } from '../../shared/words/Tool';
import { freeTray, paintTray } from './art';
import { boxAt, FIRST, kindOf, picks, SEVEN } from './boxes';
import { drawTray } from './draw';
import { downTray, moveTray, pickDie, pressFlap, throwAll, upTray } from './hands';
import { busyOn, FLAP, flapTurn, placeTray, RIM, seenAt } from './places';
import { bring, bringHome, resting, stepTray } from './sim';
import { answer, TRAY_SOUNDS } from './sounds';
import { newTray, type TrayEvent } from './tray';
import { beginningOf, endOf, labelFor, lineFor, SET_NAMES, SETS } from './words';

/**
 * Made once outside the component, so each render hands `useToy` the same object.
 */
const DICE_TRAY = {
  sounds: TRAY_SOUNDS,
  first: FIRST,
  place: placeTray,
  busy: busyOn,
  paint: paintTray,
  free: freeTray,
  make: newTray,
  step: stepTray,
  draw: drawTray,
  hands: { down: downTray, move: moveTray, up: upTray, resting },
};

/** So long the dots are on their way before there is another box. */
const WALK_MS = 2600;
const HOME_MS = 900;
/** Throws that are a visit, whatever they were for. */
const TEN = 10;
/**
 * A fresh whole number from outside the tray, which `throwAll` takes as its seed.
 */
const chance = () => Math.floor(4e9 * Math.random());

/** Dice on felt, and nine flaps around it that can be laid with what was thrown. */
export default function DiceTray(game: OpenGame) {
  const { after } = useTimers();
  const [line, setLine] = useState<string>();
  const [chooses, setChooses] = useState(false);
  // `tell`, `keep` and `newest` are only set by the `useToy` call below, so this may run after
  // that call has returned but not during it.
  const onEvent = (event: TrayEvent) => {
    answer(event, tell, after);
    const now = newest.current;
    if (event.what === 'thrown') {
      keep({ day: dayKey() }, true);
      // Equal, not at least: the eleventh throw doesn't complete the visit once more.
      if (now.thrown === TEN) tell.complete();
    }
    if (event.what === 'over' || event.what === 'shut') {
      tell.complete(event.what === 'shut' ? 'A shut box' : undefined);
      // own dots and a handful are no luck
      if (!now.free.length && !['own', 'handful'].includes(kindOf(now))) tell.best({ score: now.over, lower: true });
    }
    // The offer of a next box waits until the dots have walked off. Should the box be set up again
    // meanwhile, the late `ended` shows nothing, as `kept.over` is tested too.
    if (event.what === 'leave') after(WALK_MS, () => setEnded(true));
    if (event.what === 'back') setEnded(false);
    // An event without words sets an empty line, not undefined: that keeps the opening words from
    // coming back, which appear only while `line` is undefined.
    if (event.what === 'thrown' || event.what === 'down' || event.what === 'home') {
      setLine(lineFor(event, now) ?? '');
    }
  };
  const { kept, keep, newest, place, act, tell, paused, stage, surface } = useToy(game, DICE_TRAY, onEvent);
  // A box that was over when the game was left offers the next one at once.
  const [ended, setEnded] = useState(kept.over >= 0);
  // Listens for shakes only while the game isn't paused; what `onShake` returns is run when that
  // changes.
  useEffect(() => (paused ? undefined : onShake(() => act(throwAll, chance()))), [paused, act]);

  // dots that left yesterday are back today, and have brought somebody
  const [homes] = useState(
    () => kept.day !== '' && kept.day !== dayKey() && kept.over < 0 && ['pair', 'tip'].includes(kindOf(kept)) && !kept.free.length,
  );
  // `homes` is settled at the first render, so a throw that stores today's date doesn't take it
  // back. The walk home waits until the stage is ready.
  useEffect(() => {
    if (homes && stage.ready) return after(HOME_MS, () => act(bringHome, SEVEN));
  }, [homes, stage.ready, act, after]);

  // The new box goes both to the lasting state and to the running tray; with only one of them,
  // words and dice would disagree. The same round with other dice changes the set, round + 1 goes
  // on to the next box.
  const open = (round: number, dice: readonly number[] = []) => {
    const next = boxAt(newest.current, round, dice);
    keep(next);
    setEnded(false);
    setLine(undefined);
    act(bring, next);
  };
  const flapAt = (n: number) => {
    const turn = flapTurn(n);
    // The middle of a standing board, the point `flapUnder` aims at too. Flat ones need no other
    // place, as their spots are disabled.
    const [x, y] = seenAt(place, RIM.middle * Math.cos(turn), -0.6 - 0.5 * FLAP.high, RIM.middle * Math.sin(turn));
    return { x, y };
  };
  // Activating a spot calls the tray's functions directly, without a finger, so no length of tap
  // or travel matters. Their own refusals still hold: `pressFlap` turns down a flap that doesn't
  // fit.
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        <Spot
          label={`${labelFor(kept)}. Throw`}
          x={place.x}
          y={place.y}
          width={7 * place.size}
          onActivate={() => act(throwAll, chance())}
        />
        {kept.left > 0 &&
          kept.flat.map((flat, n) => (
            <Spot
              key={FLAP_NAMES[n]}
              label={`Flap ${n + 1}, ${flat ? 'flat' : 'standing'}`}
              disabled={flat === 1}
              {...flapAt(n)}
              width={1.4 * place.size}
              onActivate={() => act(pressFlap, n)}
            />
          ))}
        {picks(kept) &&
          kept.shows.map((value, n) => {
            // Each die has eleven numbers in `lying`, beginning with its two places on the felt:
            // the third die starts at 22. Before any are stored, 0 puts the spot in the middle.
            const [x, y] = seenAt(place, kept.lying[11 * n] ?? 0, -1, kept.lying[11 * n + 1] ?? 0);
            return (
              <Spot
                key={FLAP_NAMES[n]}
                label={`Die ${n + 1} shows ${value}`}
                selected={kept.picked.includes(n)}
                x={x}
                y={y}
                width={2 * place.size}
                onActivate={() => act(pickDie, n)}
              />
            );
          })}
      </Surface>
      {stage.ready && (kept.thrown > 0 || kept.round > 0 || kept.free.length > 0) && (
        <Row top={place.top + 4} height={48}>
          <Tool icon="dice-multiple-outline" label="Dice" ink={game.dark ? '#D9E8DC' : '#1F4634'} onPress={() => setChooses(true)} />
        </Row>
      )}
      <Offers
        title="What would you like to roll?"
        visible={chooses}
        onClose={() => setChooses(false)}
        kinds={SET_NAMES}
        words={SETS}
        stateOf={(name) => (`${SETS[name].dice}` === `${kept.free}` ? 'In the tray' : '')}
        onChoose={(name) => open(kept.round, SETS[name].dice)}
      />
      {ended && kept.over >= 0 ? (
        <Onward say={endOf(kept)} label="Next box" onPress={() => open(kept.round + 1)} />
      ) : (
        <Line>{kept.over >= 0 ? undefined : (line ?? beginningOf(kept))}</Line>
      )}
    </Stage>
  );
}

/**
 * Keys for the spots of flaps and dice alike. The component above may use them because it first
 * renders after the whole module has run.
 */
const FLAP_NAMES = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine'];
