import type { ComponentType } from 'react';
import { CatalogViews } from '@/catalog/views/gallery';
import { MindTools } from '@/mini-apps/mind/gallery';
import { Buttons, Icons, Presses } from './buttons';
import { Materials, Results, Reveal, Scene } from './canvas';
import { Frames } from './frames';
import { Choices, Rings, Sliders } from './inputs';
import { CanvasLetters } from './letters';
import { Empty, Headings, Rows, Tiles } from './lists';
import { Sheets } from './sheets';
import { Colours, Texts } from './texts';

/** What the gallery shows, by the key in its address: add yours here. */
export const SECTIONS: Record<string, ComponentType> = {
  texts: Texts,
  colours: Colours,
  icons: Icons,
  buttons: Buttons,
  presses: Presses,
  choices: Choices,
  sliders: Sliders,
  rows: Rows,
  headings: Headings,
  empty: Empty,
  tiles: Tiles,
  rings: Rings,
  sheets: Sheets,
  frames: Frames,
  results: Results,
  letters: CanvasLetters,
  reveal: Reveal,
  materials: Materials,
  scene: Scene,
  catalog: CatalogViews,
  mind: MindTools,
};
