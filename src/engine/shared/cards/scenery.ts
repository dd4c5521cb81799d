import type { SkCanvas } from '@shopify/react-native-skia';
import type { DeckArt } from './art';
import type { Piles } from './patience';
import type { Layout, World } from './world';

/** `deck` draws the table's cards; it is freed by the table. */
export type TableLooks = { dark: boolean; pixelRatio: number; deck: DeckArt };

/**
 * What lives on a table besides the cards: a guest, a landscape, an ending. It sees what is done with the cards and answers by itself.
 * What it notes in `world.events` arrives like the events of the cards; `stands` is for an ending that can be looked at. An object of a
 * module; all but `paint` and `make` are worklets.
 */
export type Scenery<Places extends Layout, Thing extends object, Art extends object, Later extends object = object> = {
  paint: (places: Places, looks: TableLooks) => Art | Promise<Art>;
  free: (art: Art) => void;
  /** What only the ending of one deal shows, by its number: painted while it is played, and given to `above`. */
  later?: {
    paint: (places: Places, looks: Omit<TableLooks, 'deck'>, deal: number) => Later | Promise<Later>;
    free: (later: Later) => void;
  };
  /** As it is when the table is found so. */
  make: (piles: Piles, places: Places, still: boolean) => Thing;
  /** Moves it on, after the cards. Whether it still moves. */
  step: (thing: Thing, dt: number, world: World) => boolean;
  /** Draws what lies below the cards, and what is above them. */
  below?: (canvas: SkCanvas, thing: Thing, art: Art) => void;
  above?: (canvas: SkCanvas, thing: Thing, art: Art, later?: Later) => void;
};
