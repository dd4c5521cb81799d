import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { drawPond, freePond, paintPond } from './art';
import { FIRST, newPond, resting, stepPond, touchPond } from './sim';
import { answer, POND_SOUNDS } from './sounds';

const POND = {
  sounds: POND_SOUNDS,
  first: FIRST,
  make: newPond,
  paint: paintPond,
  free: freePond,
  step: stepPond,
  draw: drawPond,
  hands: { down: touchPond, resting },
};

/** What stands in for the games that are still to be made, so it never counts as completed: still water, and a flower for each touch. */
export default function Pond(game: OpenGame) {
  const { kept, act, place, tell, stage, surface } = useToy(game, POND, (event) => answer(event, tell));
  const touchMiddle = () => {
    act(touchPond, 0, place.width / 2, (place.top + place.bottom) / 2);
  };
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={`Pond with ${counted(kept.buds.length, 'flower')}`}
        accessibilityActions={[{ name: 'activate', label: 'Touch the water' }]}
        onAccessibilityAction={touchMiddle}
      />
      <Line>{kept.buds.length ? undefined : 'This game is still on its way.\nUntil it comes, here is a quiet pond to touch.'}</Line>
    </Stage>
  );
}
