import {
  type ColorProp,
  FlexWidget,
  type FlexWidgetStyle,
  ImageWidget,
  OverlapWidget,
  registerWidgetTaskHandler,
  TextWidget,
} from 'react-native-android-widget';
import { type WidgetFeed, type WidgetTile, widgetUrl } from './widget';

// The phone draws these elements as a picture while the app is closed: no hooks, and nothing of the kit.

const BACKGROUND = '#111311';
const INK = '#F4EFE4';
const SOFT_INK = '#F4EFE4CC';
const ACCENT = '#F0A868';
const TILE = '#212521';

const CALM_URL = widgetUrl('sos-calm');

/** From this width on, three tiles have room. */
const MEDIUM_W = 250;

const FILL = { width: 'match_parent', height: 'match_parent' } as const;

/** In dp. */
type Size = { width: number; height: number };

/** The home-screen widget: the day's plan where there is room and something to show, else one calm thing. */
export function CalmWidget({ feed, size }: { feed?: WidgetFeed; size: Size }) {
  return feed?.tiles.length && size.width >= MEDIUM_W ? <Plan tiles={feed.tiles} size={size} /> : <Pick feed={feed} size={size} />;
}

function Plan({ tiles, size }: { tiles: readonly WidgetTile[]; size: Size }) {
  return (
    <FlexWidget style={{ ...FILL, flexGap: 10, padding: 14, backgroundColor: BACKGROUND }} {...opens(CALM_URL)}>
      <FlexWidget style={{ width: 'match_parent', flexDirection: 'row', justifyContent: 'space-between' }}>
        <Line text="Today’s plan" size={13} weight="600" color={INK} />
        <FlexWidget {...opens(CALM_URL)}>
          <Line text="Calm now  ›" size={12} weight="600" color={ACCENT} />
        </FlexWidget>
      </FlexWidget>
      <FlexWidget style={{ flex: 1, width: 'match_parent', flexDirection: 'row', flexGap: 8 }}>
        {tiles.slice(0, 3).map((tile) => (
          <Picture key={tile.id} url={tile.url} art={tile.art} size={size} inset={9} style={{ flex: 1, width: 0, borderRadius: 14 }}>
            <Line text={tile.done ? 'Done' : tile.label} size={10} weight="500" color={SOFT_INK} />
            <Line text={tile.title} size={13} weight="600" color={INK} lines={2} />
          </Picture>
        ))}
      </FlexWidget>
    </FlexWidget>
  );
}

function Pick({ feed, size }: { feed?: WidgetFeed; size: Size }) {
  return (
    <Picture url={feed?.pickUrl ?? CALM_URL} art={feed?.pickArt} size={size} inset={14} style={{ width: 'match_parent' }}>
      <Line text={feed?.pickLabel ?? "Today's pick"} size={11} weight="500" color={SOFT_INK} />
      <Line text={feed?.pickTitle ?? 'A small calm thing'} size={17} weight="600" color={INK} lines={2} />
    </Picture>
  );
}

type PictureProps = { url: string; art?: number; size: Size; inset: number; style: FlexWidgetStyle; children: React.ReactNode };

/** A place to tap with words at its foot, on a picture if there is one. */
function Picture({ url, art, size, inset, style, children }: PictureProps) {
  return (
    <FlexWidget style={{ height: 'match_parent', overflow: 'hidden', backgroundColor: TILE, ...style }} {...opens(url)}>
      <OverlapWidget style={FILL}>
        {art && <ImageWidget image={art} imageWidth={size.width} imageHeight={size.width} resizeMode="cover" style={FILL} />}
        {art && <Scrim />}
        <FlexWidget style={{ ...FILL, justifyContent: 'flex-end', padding: inset }}>{children}</FlexWidget>
      </OverlapWidget>
    </FlexWidget>
  );
}

/** Darkens the lower half. */
function Scrim() {
  return (
    <FlexWidget style={FILL}>
      <FlexWidget style={{ flex: 1 }} />
      <FlexWidget
        style={{ flex: 1, width: 'match_parent', backgroundGradient: { from: '#0B0C0B00', to: '#0B0C0BCC', orientation: 'TOP_BOTTOM' } }}
      />
    </FlexWidget>
  );
}

type LineProps = { text: string; size: number; weight: '500' | '600'; color: ColorProp; lines?: number };

function Line({ text, size, weight, color, lines = 1 }: LineProps) {
  return <TextWidget text={text} maxLines={lines} truncate="END" style={{ fontSize: size, fontWeight: weight, color }} />;
}

const opens = (uri: string) => ({ clickAction: 'OPEN_URI', clickActionData: { uri } });

/** Draws the widget whenever the phone asks for it. Has to be called as the app's code loads: there may be no app on the screen. */
export function registerCalmWidget() {
  registerWidgetTaskHandler(async ({ widgetInfo, renderWidget }) => renderWidget(<CalmWidget size={widgetInfo} />));
}
