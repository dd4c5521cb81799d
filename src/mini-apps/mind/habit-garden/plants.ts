import { hex, mix as mixColours, parseColor, WHITE } from '@/kit/numbers/colour';

export const PLANT_KINDS = ['sunflower', 'tulip', 'lavender', 'daisy', 'rose', 'cactus'] as const;
export type PlantKind = (typeof PLANT_KINDS)[number];

export type Plant = { name: string; petal: string; petal2: string; center: string; leaf: string; leaf2: string; stem: string };

export const PLANTS: Record<PlantKind, Plant> = {
  sunflower: {
    name: 'Sunflower',
    petal: '#FFC93C',
    petal2: '#F5A623',
    center: '#6E4122',
    leaf: '#7CC56E',
    leaf2: '#3F8F45',
    stem: '#4E9A48',
  },
  tulip: { name: 'Tulip', petal: '#FF8FB1', petal2: '#E4618D', center: '#FFD1DF', leaf: '#86CF8C', leaf2: '#4C9E5A', stem: '#5BA765' },
  lavender: {
    name: 'Lavender',
    petal: '#B79BFF',
    petal2: '#8B6BE0',
    center: '#D9CCFF',
    leaf: '#A6CFAE',
    leaf2: '#6E9F7C',
    stem: '#7FAF8A',
  },
  daisy: { name: 'Daisy', petal: '#FFFFFF', petal2: '#EFE9F7', center: '#FFC93C', leaf: '#82CC7A', leaf2: '#479B4E', stem: '#56A85A' },
  rose: { name: 'Rose', petal: '#FF7A88', petal2: '#D9485A', center: '#B8323F', leaf: '#6DB36F', leaf2: '#3A7D45', stem: '#3F8048' },
  cactus: { name: 'Cactus', petal: '#FF9EC4', petal2: '#F06B9E', center: '#FFE08A', leaf: '#86CFA0', leaf2: '#4C9C70', stem: '#4C9C70' },
};

export const STAGES = ['Seed', 'Sprout', 'Seedling', 'Young plant', 'Budding', 'In bloom'] as const;

/** The number of watered days at which each stage begins. */
export const THRESH = [0, 1, 3, 6, 10, 15] as const;

/** By stage, as parts of the plant's size. */
export const STEM_HEIGHT = [0, 0.2, 0.38, 0.6, 0.82, 1];
export const CACTUS_WIDTH = [0, 0.15, 0.21, 0.26, 0.3, 0.32];
export const CACTUS_HEIGHT = [0, 0.13, 0.26, 0.4, 0.52, 0.56];

export const stageOf = (days: number) => THRESH.findLastIndex((from) => from <= days);

/** How far above its base a plant of size `H` reaches. */
export function plantTop(kind: PlantKind, stage: number, H: number) {
  if (stage <= 0) return 0.05 * H;
  if (kind === 'cactus') return H * (CACTUS_HEIGHT[stage] + 0.05);
  return H * (STEM_HEIGHT[stage] + (stage === 5 ? 0.12 : 0.04));
}

const colourOf = (text: string) => parseColor(text) ?? WHITE;

/** A part `t` of the way from one colour text to another. */
export const mix = (a: string, b: string, t: number) => hex(mixColours(colourOf(a), colourOf(b), t));
