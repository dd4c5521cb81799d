import { balloons, plant, sausages } from './balloons';
import { powder } from './powder';

export const pictures = {
  'balloon-pop-balloons': balloons,
  'balloon-pop-sausages': sausages,
  'balloon-pop-cactus': plant,
  'balloon-pop-powder': powder,
};
