import { bothSides, closeHands, pathOf } from '@/mini-apps/meditation/guided/body/fists';
import type { FigureData } from './draw';
import { FIGURE } from './figure';

const { layers, paths } = FIGURE;
const closed = (name: string) => closeHands(pathOf(paths[name])).toSVGString();

/** The same person with both hands closed, the thumbs over the fingers. */
export const FISTS: FigureData = {
  ...FIGURE,
  layers: [
    ...layers.slice(0, -1),
    { path: 'thumbs', clip: 'arms', fill: '#2C1206', opacity: 0.5, byDay: 0.32, blur: 1 },
    { path: 'thumbs', fill: 'skin' },
    { path: 'thumbs', clip: 'thumbs', stroke: '#2C1206', width: 1.2, opacity: 0.4, byDay: 0.2, blur: 0.6 },
    { path: 'thumbs', stroke: '#3C1A0C', width: 0.25, opacity: 0.4 },
    ...layers.slice(-1),
  ],
  paths: {
    ...paths,
    figure: closed('figure'),
    arms: closed('arms'),
    // Between the fingers, and where their tips lie in the palm.
    handLines: bothSides(
      'M13.3 140.5C13.1 142.4 13.2 144.2 13.5 145.5M15.8 140.5C15.7 142.6 15.7 144.6 15.9 146M18.2 138.2C18.3 140.8 18.3 143.4 18.1 145.4M15.9 138.4C16.1 137.2 17.8 137.1 18.2 138.2C18.6 137.3 19.8 137.4 20.2 138.4',
    ),
    thumbs: bothSides(
      'M11.6 135.4C10.7 136.6 10.4 138.7 11.3 140.1C12.4 141.6 14.8 141.9 16.3 141.5C17.5 141.1 17.6 139.6 16.5 139.2C15.2 138.9 14.2 138.8 13.6 137.8C13.1 136.9 13.2 136 12.9 135.2C12.6 134.6 12 134.9 11.6 135.4Z',
    ),
  },
};
