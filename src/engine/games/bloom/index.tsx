import { useCallback, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useHeardAtOnce } from '../../shared/rest/useHeardAtOnce';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { freeBloom, paintBloom } from './art';
import { drawBloom } from './draw';
import { Grooves } from './Grooves';
import { placeRecord } from './layout';
import {
  type BloomEvent,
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

const HANDS = { down: touchBloom, move: moveBloom, up: leaveBloom, resting };

/** Each touch of the record comes round for a minute, changed, and opens a petal of the horn. When all are out, the horn closes. */
export default function Bloom(game: OpenGame) {
  const area = useArea();
  const { dark, host } = game;
  const { paused, complete, ...tell } = useGame(game);
  const [first, keep] = useKept(game, NEW_PIECE);
  const [piece, setPiece] = useState(first);
  const [over, setOver] = useState(false);
  const answer = useBloomSounds(game, tell);
  useSounds(BLOOM_SOUNDS);

  const [place] = useState(() => placeRecord(game, area)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback((size: PlayArea) => paintBloom(dark, place, size), [dark, place]),
    freeBloom,
  );

  const onEvent = (event: BloomEvent) => {
    answer(event);
    if (event.what === 'closed') {
      complete();
      setOver(true);
    }
    if (event.what !== 'keep') return;
    keep(event.piece);
    setPiece((shown) => (looksAlike(shown, event.piece) ? shown : event.piece));
    if (event.piece.petals > 0) setOver(false);
  };
  const make = () => newBloom(place, host.reduce_motion, first);
  const hands = useHeardAtOnce(HANDS, onEvent);
  const { act, picture, gesture } = useRestingScene(make, stepBloom, drawBloom, hands, { art, paused, onEvent });

  const onTouch = useCallback(
    (groove: number) => {
      act(touchGroove, groove);
    },
    [act],
  );
  const onLift = useCallback(() => {
    act(liftArm);
  }, [act]);
  const onFlower = useCallback(() => {
    act(touchFlower);
  }, [act]);

  return (
    <Stage game={game} ready={art !== undefined} portrait={(canvas) => art && drawBloom(canvas, make(), area, art)}>
      <Surface gesture={gesture} picture={picture}>
        {art && (
          <Grooves
            place={place}
            sounding={piece.sparks.length}
            petals={piece.petals}
            onTouch={onTouch}
            onFlower={onFlower}
            onLift={onLift}
          />
        )}
      </Surface>
      <Line>{wordsFor(piece, over, first)}</Line>
    </Stage>
  );
}

/** At most returns of a spark, only what is kept changes. */
const looksAlike = (one: Piece, other: Piece) =>
  one.piece === other.piece && one.touches === other.touches && one.petals === other.petals && one.sparks.length === other.sparks.length;

const MANY = 14;

function wordsFor({ piece, touches, sparks, petals }: Piece, over: boolean, found: Piece) {
  if (over) return 'That piece was only for you.';
  if (sparks.length >= MANY) return 'Touch the foot of the arm to hush it.';
  if (piece > 0) return;
  if (touches + petals === 0) return 'Touch the turning record.';
  if (touches >= 5 && found.touches < 5) return 'Now listen. It plays on by itself.';
}
