import { LAKE } from '@/mini-apps/mind/eye-relax/stage';
import { paintLake } from './lake';

export const pictures = {
  'eye-lake': {
    width: Math.ceil(LAKE.width * LAKE.detail),
    height: Math.ceil((LAKE.stage - LAKE.top) * LAKE.detail),
    quality: 88,
    draw: paintLake,
  },
};
