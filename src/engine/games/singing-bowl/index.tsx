import { useState } from 'react';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawTable, freeBowls, paintBowls } from './art';
import { BOWL_SOUNDS, useBowlSounds } from './sounds';
import {
  busyOn,
  FIRST,
  freshSong,
  guide,
  JUG_HOME,
  type Kept,
  leaveTable,
  moveTable,
  newTable,
  PAIR_ROUND,
  placeBowl,
  resting,
  SMALL,
  stepTable,
  type TableEvent,
  tapJug,
  tapLarge,
  tapSmall,
  touchTable,
} from './table';

const BOWL = {
  sounds: BOWL_SOUNDS,
  first: FIRST,
  place: placeBowl,
  busy: busyOn,
  paint: paintBowls,
  free: freeBowls,
  make: newTable,
  step: stepTable,
  draw: drawTable,
  hands: { down: touchTable, move: moveTable, up: leaveTable, resting },
};

/**
 * A mallet that circles the rim feeds a tone, and the tone draws lines on the water. When the hand lets go and the bowl has sung itself
 * silent, they are a lily, with a petal for each round.
 */
export default function SingingBowl(game: OpenGame) {
  const [hurried, setHurried] = useState(false);
  const [guided, setGuided] = useState(false);
  const [visited, setVisited] = useState(false);
  const onEvent = (event: TableEvent) => {
    answer(event);
    if (event.what === 'rattle') setHurried(true);
    if (event.what === 'rests' || (event.what === 'round' && event.calm)) setHurried(false);
    if (event.what === 'rests') setGuided(false);
    if (event.what === 'silent') tell.complete();
    if (event.what === 'comes') setVisited(true);
    if (event.what === 'sits' || event.what === 'round' || event.what === 'silent') setVisited(false);
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, BOWL, onEvent);
  const answer = useBowlSounds(game, tell);
  const { x, y, scale } = place;

  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={bowlSaid(kept)}>
        {stage.ready && (
          <>
            <Spot
              label={guided ? 'Let go of the mallet' : 'Circle the rim'}
              x={x}
              y={y + 60 * scale}
              width={300 * scale}
              height={150 * scale}
              onActivate={() => {
                setGuided(!guided);
                act(guide);
              }}
            />
            <Spot
              label="Tap the large bowl"
              x={x}
              y={y - 40 * scale}
              width={200 * scale}
              height={60 * scale}
              onActivate={() => act(tapLarge, 0, 60, 0.7)}
            />
            <Spot
              label="Jug of water"
              x={x + JUG_HOME.x * scale}
              y={y + (JUG_HOME.y - 25) * scale}
              width={90 * scale}
              onActivate={() => act(tapJug)}
            />
            {SMALL.map((small, n) => (
              <Spot
                key={small.x}
                label={n === 0 ? 'Tap the middle bowl' : 'Tap the small bowl'}
                x={x + small.x * scale}
                y={y + (small.y + 20) * scale}
                width={300 * small.size * scale}
                height={200 * small.size * scale}
                onActivate={() => act(tapSmall, n)}
              />
            ))}
          </>
        )}
      </Surface>
      {kept.silent ? (
        <Onward say={endOf(kept)} label="New song" onPress={() => act(freshSong)} />
      ) : (
        <Line>{visited ? visitOf(kept) : wordsFor(kept, hurried)}</Line>
      )}
      <Said>{kept.silent ? 'The bowl is silent. A water lily floats in it.' : kept.water === 1 ? 'The bowl is full of water.' : ''}</Said>
    </Stage>
  );
}

const bowlSaid = ({ circled, water }: Kept) => {
  const rounds = Math.floor(circled);
  return `Singing bowl, ${water === 1 ? 'with water' : 'empty'}, ${rounds === 1 ? 'one round' : `${rounds} rounds`} circled`;
};

const visitOf = ({ round }: Kept) =>
  round === 0 ? 'Hold out a finger, and keep still.' : round === PAIR_ROUND ? 'Two of them. A finger each.' : undefined;

const ENOUGH = 12;

function wordsFor({ round, circled, water, joined }: Kept, hurried: boolean) {
  if (hurried) return 'Slower. It likes one round a second.';
  if (circled < 1) return ['Circle the rim, slowly.', 'Let the small bowls sing along.', 'Softly. A frog has moved in.'][round];
  if (water === 0) return circled > 3 ? 'The jug would like to help.' : undefined;
  if (round === 1 && circled > 5 && !joined[0] && !joined[1]) return 'Now a small one: tap it, or circle it.';
  return round === 0 && circled > ENOUGH ? 'Let go when you like, and listen.' : undefined;
}

const FROG = [
  'The frog says it was always meant to be a chair.',
  'The frog liked the quiet part best.',
  'The frog has counted the petals. Twice.',
  'The frog would have come for the flower alone.',
];

function endOf({ round, circled, joined }: Kept) {
  if (joined[0] && joined[1]) return 'Three bowls, and they agreed on a colour.';
  if (round >= 2) return FROG[(round - 2) % FROG.length];
  return circled > 32
    ? 'It ran out of petals before you ran out of rounds.'
    : `${Math.max(8, Math.round(circled))} petals, one for each round.`;
}
