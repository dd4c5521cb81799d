/*
 * Gathers the breathing scenes in one table, so that a scene can be looked up by its id and drawn
 * without knowing which component is behind it. Each entry pairs a component with the colours and
 * the atmosphere that go with it. The components share the props `VizProps`, which makes them
 * interchangeable. They are imported statically, so loading this module loads them all. A new
 * scene needs its id in `VizId` and an entry in `VIZ`; the list of ids follows from the table.
 */
import type { ComponentType } from 'react';
import { BoxViz } from './Box';
import { HeartViz } from './Heart';
import { LotusViz } from './Lotus';
import { LungsViz } from './Lungs';
import { MoonViz } from './Moon';
import { NostrilViz } from './Nostril';
import { OceanViz } from './Ocean';
import { OrbViz } from './Orb';
import type { VizProps } from './props';
import { RingsViz } from './Rings';
import { SunViz } from './Sun';
import type { AtmosWorld } from './scene';
import { TriangleViz } from './Triangle';
import { WaveViz } from './Wave';

export type { VizProps } from './props';
export { Atmos, type AtmosWorld, Haze } from './scene';

/**
 * The keys of `VIZ`. An id added here without an entry there fails the type check, and so does an
 * entry whose key isn't listed here.
 */
export type VizId = 'box' | 'orb' | 'wave' | 'lungs' | 'triangle' | 'nostril' | 'lotus' | 'ocean' | 'sun' | 'heart' | 'moon' | 'rings';

/** A scene to breathe with. */
export type VizSpec = {
  /**
   * Has to repeat the key of its entry. The type only asks for some `VizId`, so the compiler
   * accepts a different one.
   */
  id: VizId;
  /**
   * Names the scenery, not the figure: the scene `triangle` is called "Canyon dusk".
   */
  name: string;
  /** Behind everything, from top to bottom. */
  bg: [string, string, string];
  /** For the panel, where those of the whole background mix to a grey. */
  panel?: readonly string[];
  /** For words and controls. */
  ink: string;
  /** A bright scene: its words are dark. */
  light?: boolean;
  /** Shows the seconds itself. */
  ownCount?: boolean;
  /**
   * A reference to the component, not an element: whoever shows the scene renders it and passes
   * the props.
   */
  Component: ComponentType<VizProps>;
  /**
   * Settings for the atmosphere, kept as plain data. In the table, both numbers of `band` lie
   * between 0 and 1, the smaller first, and the two light scenes have a far lower `vigK` (0.14 and
   * 0.16) than the dark ones (0.35 to 0.5).
   */
  world: AtmosWorld;
};

/**
 * The order of the entries counts, as `VIZ_IDS` takes it over. Optional fields are left out where
 * they don't apply and then read as undefined: `light` is set for `lotus` and `sun`, `panel` for
 * `ocean` and `ownCount` for `box`.
 */
export const VIZ: Record<VizId, VizSpec> = {
  box: {
    id: 'box',
    name: 'Alpine lake',
    bg: ['#0C1F26', '#113139', '#0B1D22'],
    ink: '#ECF7F3',
    ownCount: true,
    Component: BoxViz,
    world: { glow: '#6FCDB7', glowK: 0.3, mist: '#BFE6DD', mistK: 0.1, band: [0.55, 1], vig: '#05080A', vigK: 0.45, grain: 0.03 },
  },
  orb: {
    id: 'orb',
    name: 'Ember',
    bg: ['#170D09', '#2C150D', '#130A07'],
    ink: '#FFF1E4',
    Component: OrbViz,
    world: { glow: '#FF8A3D', glowK: 0.34, mist: '#6B4330', mistK: 0.14, band: [0.05, 0.75], vig: '#060302', vigK: 0.5, grain: 0.035 },
  },
  wave: {
    id: 'wave',
    name: 'Open sea',
    bg: ['#0A1826', '#11304A', '#1B4D66'],
    ink: '#EEF8FB',
    Component: WaveViz,
    world: { glow: '#9FD6E6', glowK: 0, mist: '#A9CFDC', mistK: 0.09, band: [0.2, 0.55], vig: '#05080A', vigK: 0.4, grain: 0.03 },
  },
  lungs: {
    id: 'lungs',
    name: 'Highland mist',
    bg: ['#121D24', '#1C2C35', '#253A44'],
    ink: '#EEF5F7',
    Component: LungsViz,
    world: { glow: '#9ED0E0', glowK: 0.22, mist: '#CFE0E6', mistK: 0.17, band: [0.3, 1], vig: '#05080A', vigK: 0.4, grain: 0.03 },
  },
  triangle: {
    id: 'triangle',
    name: 'Canyon dusk',
    bg: ['#15212B', '#2E3236', '#5A3A2B'],
    ink: '#FFF3E6',
    Component: TriangleViz,
    world: { glow: '#F2A066', glowK: 0.26, mist: '#E0A27A', mistK: 0.09, band: [0.6, 1], vig: '#080605', vigK: 0.45, grain: 0.035 },
  },
  nostril: {
    id: 'nostril',
    name: 'Forest',
    bg: ['#0B1710', '#14281B', '#0E1E14'],
    ink: '#EEF8EE',
    Component: NostrilViz,
    world: { glow: '#7FCB92', glowK: 0.22, mist: '#B9D8BE', mistK: 0.11, band: [0.5, 1], vig: '#030604', vigK: 0.5, grain: 0.035 },
  },
  lotus: {
    id: 'lotus',
    name: 'Dawn pond',
    bg: ['#F4E4D2', '#EED8C4', '#D6E2DA'],
    ink: '#3A2C27',
    light: true,
    Component: LotusViz,
    world: { glow: '#FFE2C2', glowK: 0.3, mist: '#FFFFFF', mistK: 0.22, band: [0.4, 0.8], vig: '#6B5040', vigK: 0.14, grain: 0.025 },
  },
  ocean: {
    id: 'ocean',
    name: 'Sunset tide',
    bg: ['#1E3247', '#55707F', '#E2B08E'],
    panel: ['#1E3247', '#2F4A5E'],
    ink: '#FFFFFF',
    Component: OceanViz,
    world: { glow: '#FFD2A8', glowK: 0, mist: '#F2D2BC', mistK: 0.1, band: [0.15, 0.55], vig: '#0A1018', vigK: 0.35, grain: 0.03 },
  },
  sun: {
    id: 'sun',
    name: 'Meadow sunrise',
    bg: ['#FBEBD2', '#F5CFA2', '#E9A57C'],
    ink: '#4A2612',
    light: true,
    Component: SunViz,
    world: { glow: '#FFE0A0', glowK: 0.32, mist: '#FFF6E8', mistK: 0.18, band: [0.55, 1], vig: '#7A3E1E', vigK: 0.16, grain: 0.025 },
  },
  heart: {
    id: 'heart',
    name: 'Warm rain',
    bg: ['#141B23', '#1E2832', '#161E27'],
    ink: '#FBEFE9',
    Component: HeartViz,
    world: { glow: '#F59A7E', glowK: 0.34, mist: '#8DA3B5', mistK: 0.1, band: [0, 1], vig: '#05080A', vigK: 0.5, grain: 0.035 },
  },
  moon: {
    id: 'moon',
    name: 'Moonlight',
    bg: ['#060A12', '#0C1626', '#142338'],
    ink: '#E9EEF4',
    Component: MoonViz,
    world: { glow: '#CFDDEA', glowK: 0.16, mist: '#9FB2C6', mistK: 0.07, band: [0.5, 1], vig: '#020306', vigK: 0.5, grain: 0.03 },
  },
  rings: {
    id: 'rings',
    name: 'Summer meadow',
    bg: ['#121708', '#222B12', '#3A3816'],
    ink: '#FFF6DF',
    Component: RingsViz,
    world: { glow: '#FFC35A', glowK: 0.24, mist: '#D9C98A', mistK: 0.08, band: [0.6, 1], vig: '#040502', vigK: 0.5, grain: 0.035 },
  },
};

/**
 * In the order in which the entries are written, from `box` to `rings`, since none of the keys
 * looks like an integer. `Object.keys` is typed as `string[]`, hence the cast, which holds because
 * the type of `VIZ` admits no other keys.
 */
export const VIZ_IDS = Object.keys(VIZ) as VizId[];
