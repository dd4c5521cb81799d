/*
 * Shows the rug game and ties it to its words, sounds and save. The seeds, the newest last, are
 * the state from which the toy is made; useToy runs it, and onEvent turns what happens there into
 * sounds and lines. Once the rug stands finished, a button leads to next, which adds a seed, saves
 * and clears the words. The new world is then copied over the old one by enter.
 */
import { useMemo, useState } from 'react';
import { readSave } from '../../inbox';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving } from '../../shared/stage/useRounds';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawRug, freePaints, freeRug, paintRug } from './art';
import { RUG } from './looks';
import { helpRug, leaveRug, moveRug, resting, stepRug, touchRug } from './sim';
import { RUG_SOUNDS, useRugSounds } from './sounds';
import { endingFor, FOUND, lineFor, THIRDS } from './words';
import { BOTTOM, FIRST, newWorld, type Place, placeRug, type RugEvent, type World } from './world';

const HANDS = { down: touchRug, move: moveRug, up: leaveRug, resting };

/**
 * Only paint reads the seeds; the rest is the same for every rug.
 */
const toyOf = (seeds: readonly number[]) => ({
  sounds: RUG_SOUNDS,
  first: FIRST,
  place: placeRug,
  busy: ({ y, scale }: Place) => ({ top: y - 282 * scale, bottom: y + (BOTTOM + 92) * scale }),
  paint: (place: Place, looks: Parameters<typeof paintRug>[2]) => paintRug(seeds, place, looks),
  free: freeRug,
  make: newWorld,
  step: stepRug,
  draw: drawRug,
  end: freePaints,
  hands: HANDS,
});

/** The next rug is laid out. */
function enter(world: World, next: World) {
  'worklet';
  // Has to come first: after the assign, world holds the next rug's values, and the old paints
  // could no longer be reached through it.
  freePaints(world);
  Object.assign(world, next);
}

/** Rugs that nobody has seen before: three thirds of dirt, three waters, a comb and the wind. Then their birds leave them. */
export default function CarpetCleaning(game: OpenGame) {
  const [seeds, setSeeds] = useState(() => {
    // FIRST fills in where there is no save, or one without seeds.
    const { seeds: known } = { ...FIRST, ...readSave(game.inbox, game.name) };
    // An empty list, or one with anything but whole numbers in it, is dropped as a whole.
    return Array.isArray(known) && known.length > 0 && known.every(Number.isInteger) ? known : FIRST.seeds;
  });
  // Setting a line renders again too, but only new seeds make a new toy.
  const toy = useMemo(() => toyOf(seeds), [seeds]);
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const first = seeds.length === 1;
  // Uses answer, tell and newest, which are declared further down, so it must not be called before
  // the render has got past them.
  const onEvent = (event: RugEvent) => {
    answer(event);
    if (event.what === 'stands') setStands(true);
    if (event.what === 'clear') {
      tell.complete();
      setSays(`The ${THIRDS[event.third]} third runs clear.`);
    }
    if (event.what === 'combing') setSays('The rug is clean. Its fringe is tangled.');
    if (event.what === 'hanging') setSays('The fringe lies straight. The rug goes on the line.');
    // An event that has no line of its own leaves the last one standing.
    setLine((before) => lineFor(event, first, newest.current.phase, before) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useRugSounds(game, tell);
  const { phase, clear, coat } = kept;
  // A game that opens with its rug already on the line offers the next one at once, without
  // waiting for the event.
  const [stands, setStands] = useState(phase === 'hanging');
  const [before, takeLeave] = useLeaving(stage);

  useEntering(seeds, () => act(enter, newWorld(newest.current, place)));
  const next = () =>
    takeLeave(() => {
      // The new seed is a whole number from 2 to 1000001, as the check on loading demands. It goes
      // last; when twelve are there already, the oldest falls out.
      const all = [...seeds, 2 + Math.floor(1e6 * Math.random())].slice(-KEPT);
      // Spreading FIRST resets whatever else it holds, so the next rug starts with nothing washed
      // or combed, and only the seeds carry on.
      keep({ ...FIRST, seeds: all });
      setSeeds(all);
      setStands(false);
      setLine(undefined);
      setSays('');
      tell.play('whoosh', { volume: 0.25 });
    });

  const { x, y, scale } = place;
  // With the first and last third clear this is 2, and the label reads "2 of 3 thirds clean".
  const done = clear.filter(Boolean).length;
  const state = phase === 'hanging' ? 'on the line' : phase === 'combing' ? 'clean, with a tangled fringe' : `${done} of 3 thirds clean`;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Rug ${seeds.length}, ${state}.`}>
        {phase === 'washing' &&
          THIRDS.map((name, third) => (
            <Spot
              key={name}
              label={clear[third] ? `The ${name} third, clean` : `Wash the ${name} third`}
              x={x + ((third - 1) * RUG.width * scale) / 3}
              y={y}
              width={(RUG.width * scale) / 3}
              height={RUG.height * scale}
              disabled={clear[third]}
              onActivate={() => act(helpRug, third)}
            />
          ))}
        {phase === 'combing' && <Spot label="Comb the fringe" x={x} y={y} width={RUG.width * scale} onActivate={() => act(helpRug, 0)} />}
      </Surface>
      {stands ? (
        <Onward key={seeds.length} say={endingFor(seeds)} label="Next rug" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line ?? (first && coat === '' ? 'Scrub some foam into it.' : undefined)}</Line>
      )}
      <Said>{line && Object.values(FOUND).includes(line) ? line : says}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}

/** The line holds twelve rugs. */
const KEPT = 12;
