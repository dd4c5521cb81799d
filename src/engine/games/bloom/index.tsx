/*
 * Joins the record's simulation to the screen, the sounds and the words. Touches act on the
 * simulation, which queues events. onEvent passes these on to the sounds, and takes from them
 * whether a hand holds the record and whether a piece has ended. The kept piece tells Grooves what
 * to show and chooses the line of words.
 */
import { useCallback, useState } from 'react';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { freeBloom, paintBloom } from './art';
import { drawBloom } from './draw';
import { Grooves } from './Grooves';
import { busyOn, placeRecord } from './layout';
import {
  type BloomEvent,
  layHand,
  leaveBloom,
  liftArm,
  moveBloom,
  NEW_PIECE,
  newBloom,
  type Piece,
  resting,
  stepBloom,
  touchBloom,
  touchFlower,
  touchGroove,
} from './sim';
import { BLOOM_SOUNDS, useBloomSounds } from './sounds';

const BLOOM = {
  sounds: BLOOM_SOUNDS,
  first: NEW_PIECE,
  place: placeRecord,
  busy: busyOn,
  paint: paintBloom,
  free: freeBloom,
  make: newBloom,
  step: stepBloom,
  draw: drawBloom,
  hands: { down: touchBloom, move: moveBloom, up: leaveBloom, resting },
};

/**
 * Each touch of the record comes round for a minute, changed, and opens a petal of the horn; a hand that rests there makes it slow and
 * deep. When all are out, the horn closes.
 */
export default function Bloom(game: OpenGame) {
  const [over, setOver] = useState(false);
  const [held, setHeld] = useState(false);
  // Uses answer and tell, which are set further down, so it must not be called before this render
  // has passed them. At the end of a piece 'closed' comes just before a 'keep' with 0 petals, so
  // the closing words stay until the next touch opens a petal.
  const onEvent = (event: BloomEvent) => {
    answer(event);
    if (event.what === 'turns') setHeld(event.speed < 1);
    if (event.what === 'keep' && event.kept.petals > 0) setOver(false);
    if (event.what !== 'closed') return;
    tell.complete();
    setOver(true);
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, BLOOM, onEvent);
  const answer = useBloomSounds(game, tell);
  // The piece as it was at the first render; later ones don't replace it.
  const [found] = useState(kept);

  const onTouch = useCallback((groove: number) => void act(touchGroove, groove), [act]);
  const onLift = useCallback(() => void act(liftArm), [act]);
  const onHold = useCallback(() => void act(layHand), [act]);
  const onFlower = useCallback(() => void act(touchFlower), [act]);

  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && (
          <Grooves
            place={place}
            sounding={kept.sparks.length}
            petals={kept.petals}
            held={held}
            onTouch={onTouch}
            onFlower={onFlower}
            onLift={onLift}
            onHold={onHold}
          />
        )}
      </Surface>
      <Line>{wordsFor(kept, over, found)}</Line>
    </Stage>
  );
}

const MANY = 14;

/**
 * The first match wins: with 14 sparks the hint about the arm hides the one about resting a
 * finger. Whoever came back to a piece with 5 touches or more isn't told again to listen.
 */
function wordsFor({ piece, touches, sparks, petals, guest, slowed }: Piece, over: boolean, found: Piece) {
  if (over) return guest ? 'That piece was only for you. And for the bee.' : 'That piece was only for you.';
  if (sparks.length >= MANY) return 'Touch the foot of the arm to hush it.';
  if (piece > 0) return sparks.length >= 3 && !slowed ? 'Rest a finger on the record.' : undefined;
  if (touches + petals === 0) return 'Touch the turning record.';
  if (touches >= 5 && found.touches < 5) return 'Now listen. It plays on by itself.';
}
