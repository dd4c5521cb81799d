/*
 * Connects the sky to the screen, its sounds and its words. The table of functions and onEvent go
 * into useToy, which gives back the kept state, the props for Stage and Surface, and act, through
 * which the labelled actions and the button reach the show. Events come back through onEvent and
 * set the state from which the words, the actions and the button are chosen.
 */
import { useState } from 'react';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawShow, freeShow, paintShow } from './art';
import { drawSky, leaveSky, nextEvening, sendFor, touchSky } from './hands';
import { busyOn, FIRST, placeShow, type ShowEvent } from './show';
import { newShow, resting, stepShow } from './sim';
import { answer, SHOW_SOUNDS } from './sounds';
import { endBursts } from './sparks';
import { deedsFor, firstLine, labelFor, lineFor, saidFor } from './words';

const FIREWORKS = {
  sounds: SHOW_SOUNDS,
  first: FIRST,
  place: placeShow,
  busy: busyOn,
  paint: paintShow,
  free: freeShow,
  make: newShow,
  step: stepShow,
  draw: drawShow,
  rehearses: 3.2,
  end: endBursts,
  hands: { down: touchSky, move: drawSky, up: leaveSky, resting },
};

/** Words lie above the roofs: below them stand the rockets, and the fuse that wants to be touched. */
const ROOFS = { bottom: 0.29 };

/** Whatever is drawn on the sky goes up as a rocket. A dozen of them are the evening's finale, and then the village goes to bed. */
export default function Fireworks(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [dots, setDots] = useState(false);
  const [over, setOver] = useState(false);
  const hiss = useHandSound('light-hiss', game);

  const onEvent = (event: ShowEvent) => {
    // Drawing only feeds the hiss with its pace and changes no words or state.
    if (event.what === 'draws') return hiss(event.pace);
    answer(event, tell);
    const words = lineFor(event, newest.current);
    // An empty string still replaces the line; only undefined leaves the old one standing.
    if (words !== undefined) setLine(words);
    const said = saidFor(event);
    if (said) setSays(said);
    if (event.what === 'dots') setDots(true);
    if (event.what === 'joined' || event.what === 'show') setDots(false);
    if (event.what !== 'over') return;
    setOver(true);
    tell.complete();
  };
  // onEvent uses tell and newest from here, so it must not be called before useToy has returned.
  const { kept, newest, act, tell, stage, surface } = useToy(game, FIREWORKS, onEvent);
  const [wasOver] = useState(kept.over);
  // An evening that was over on opening counts until kept.over turns false; one that ends while
  // open waits for its 'over' event.
  const asleep = over || (wasOver && kept.over);
  const deeds = deedsFor(kept, dots);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept, dots)}
        accessibilityActions={asleep ? [] : deeds}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => {
          const deed = deeds.find(({ name }) => name === actionName);
          if (deed) act(sendFor, deed.does);
        }}
      />
      <Said>{says}</Said>
      {asleep ? (
        <Onward
          label="Next evening"
          onPress={() => {
            act(nextEvening);
            // nextEvening clears only the show and what is kept, so this flag must fall here, or
            // the button would stay.
            setOver(false);
          }}
        />
      ) : (
        <Line game={ROOFS}>{line ?? firstLine(kept)}</Line>
      )}
    </Stage>
  );
}
