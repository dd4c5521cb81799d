import { paintCat } from './cat';
import { room } from './room';
import { things } from './things';
import { view } from './view';

export const pictures = {
  'window-room': { quality: 84, ...room },
  'window-things': { quality: 88, ...things },
  'window-city': { quality: 90, ...view('rainy-street', 'lamps') },
  'window-harbour': { quality: 90, ...view('seaside-village', 'lamps') },
  'window-woods': { quality: 90, ...view('mossy-forest', 'moon') },
  'window-ginger': { quality: 88, ...paintCat('ginger') },
  'window-grey': { quality: 88, ...paintCat('grey') },
  'window-black': { quality: 88, ...paintCat('black') },
  'window-calico': { quality: 88, ...paintCat('calico') },
};
