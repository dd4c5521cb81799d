/** What the home-screen widget can show of the day's plan. */
export type WidgetFeed = {
  pickId: string;
  pickTitle: string;
  pickLabel: string;
  pickUrl: string;
  pickArt?: number;
  tiles: readonly WidgetTile[];
};

export type WidgetTile = { id: string; title: string; label: string; url: string; done: boolean; art?: number };

/** A link into the app that tells where it came from. */
export const widgetUrl = (id: string) => `ombri://play/${id}?from=widget`;

/** Nothing reaches the widget yet, so it always shows its own invitation. */
export function updateWidget(_feed: WidgetFeed) {}
