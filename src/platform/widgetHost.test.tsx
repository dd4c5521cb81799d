import { isValidElement, type ReactNode } from 'react';
import type { WidgetFeed } from './widget';
import { CalmWidget } from './widgetHost';

type Props = { text?: string; clickActionData?: { uri: string }; children?: ReactNode };

/** What the widget says, each line with the link that a tap on it opens. */
function linesOf(node: ReactNode, outerUrl?: string): [string, string?][] {
  if (Array.isArray(node)) return node.flatMap((child) => linesOf(child, outerUrl));
  if (!isValidElement<Props>(node)) return [];
  const { type, props } = node;
  if (typeof type === 'function' && !('__name__' in type)) return linesOf((type as (props: Props) => ReactNode)(props), outerUrl);
  const url = props.clickActionData?.uri ?? outerUrl;
  return props.text === undefined ? linesOf(props.children, url) : [[props.text, url]];
}

const tile = (id: string, done = false) => ({ id, title: id.toUpperCase(), label: 'Play', url: `ombri://play/${id}?from=widget`, done });
const feed: WidgetFeed = {
  pickId: 'b',
  pickTitle: 'B',
  pickLabel: 'Play',
  pickUrl: 'ombri://play/b?from=widget',
  tiles: [tile('a', true), tile('b')],
};
const CALM = 'ombri://play/sos-calm?from=widget';
const wide = { width: 300, height: 150 };
const small = { width: 180, height: 150 };

test.each([
  {
    when: 'nothing has reached it',
    feed: undefined,
    size: wide,
    lines: [
      ["Today's pick", CALM],
      ['A small calm thing', CALM],
    ],
  },
  {
    when: 'it is small',
    feed,
    size: small,
    lines: [
      ['Play', feed.pickUrl],
      ['B', feed.pickUrl],
    ],
  },
  {
    when: 'it is wide',
    feed,
    size: wide,
    lines: [
      ['Today’s plan', CALM],
      ['Calm now  ›', CALM],
      ['Done', feed.tiles[0].url],
      ['A', feed.tiles[0].url],
      ['Play', feed.tiles[1].url],
      ['B', feed.tiles[1].url],
    ],
  },
])('the widget shows and opens the right things when $when', ({ feed, size, lines }) => {
  expect(linesOf(<CalmWidget feed={feed} size={size} />)).toEqual(lines);
});
