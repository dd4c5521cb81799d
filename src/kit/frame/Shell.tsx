import { LinearGradient } from 'expo-linear-gradient';
import { useIsFocused } from 'expo-router';
import { Children, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import {
  ActivityIndicator,
  type LayoutChangeEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import Animated, { type AnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useFontScale } from '@/platform/fontScale';
import { SystemBars } from '@/platform/SystemBars';
import { Button, IconButton } from '../controls/Button';
import { Sheet } from '../controls/Sheet';
import { T, type TProps, useLargeText } from '../controls/T';
import { fadeIn } from '../look/motion';
import { skinFrom } from '../look/skin';
import { layout, SkinContext, space, type Theme, useAppTheme } from '../look/theme';
import { useStats } from '../memory/stats';
import { alpha, BLACK, contrast, luminance, mix, parseColor, rgba, WHITE } from '../numbers/colour';
import { clamp } from '../numbers/random';
import {
  AreaContext,
  type FrameGround,
  GroundContext,
  MiniAppContext,
  type PlayArea,
  ReportAreaContext,
  sizeOf,
  steady,
  useGodotStatus,
} from './area';
import { AboveKeyboard } from './keyboard';
import { leave } from './leave';

export type StatItem = { label: string; value: string | number };
export type HeaderAction = { icon: string; label: string; onPress: () => void };
type Tone = 'light' | 'dark';

export type ShellProps = {
  children?: ReactNode;
  /** The catalog's title when not given. */
  title?: string;
  subtitle?: string;
  stats?: readonly StatItem[];
  /** Buttons before the frame's own on the right. */
  actions?: readonly HeaderAction[];
  onRestart?: () => void;
  /** A text, or several paragraphs. */
  help?: ReactNode;
  settings?: ReactNode;
  /** A colour, or a gradient from top to bottom. The colours of all controls inside follow from it. */
  background?: string | readonly string[];
  /** Other colours for the controls to follow, where those of a background have no middle. */
  skin?: readonly string[];
  /** The ink of the header: "light" over dark art. */
  tone?: Tone;
  scroll?: boolean;
  footer?: ReactNode;
  /** Keeps text fields above the keyboard. */
  keyboard?: boolean;
  hideTitle?: boolean;
  contentStyle?: StyleProp<ViewStyle>;
  /** Fills the frame behind the header and gets every touch that no button takes. */
  underlay?: ReactNode;
  /** The art in the body may go on above it, behind the header (`useHeadroom`). The buttons get a soft shade there. */
  reachesUp?: boolean;
  /** For all that the frame shows around the body. May be animated: a scene that goes dark takes its buttons along. */
  edgeStyle?: AnimatedStyle<ViewStyle>;
};

const BUTTON = 44;
const GLYPH = 22;
const SIDE = 12;
const INK = { dark: '#1B1D19', light: '#F6F3EC' };
/** A white cloud may pass behind a white button. */
const FILL_ON_ART = 'rgba(18,22,32,0.34)';
/** Subtitles and the words beside figures: fainter they could not be read on every background. */
const QUIET = 0.8;
const FILL = { dark: 'rgba(0,0,0,0.055)', light: 'rgba(255,255,255,0.11)' };

/** The frame around every mini-app. */
export function Shell(props: ShellProps) {
  const { background, skin: own = background, underlay, stats, footer, help, settings, reachesUp, edgeStyle } = props;
  const appTheme = useAppTheme();
  const skin = useSkin(own, appTheme);
  const [sheet, setSheet] = useState<'help' | 'settings'>();
  const close = () => setSheet(undefined);
  const look = headerLook(props, skin, appTheme);

  const color = typeof background === 'string' ? background : (skin ?? appTheme).bg;
  const gradient = typeof background === 'object' ? background : undefined;
  const { tone: ink } = look;
  const ground = useContext(GroundContext);
  useEffect(() => {
    if (ground) ground.current = { color, gradient, ink };
  }, [ground, color, gradient, ink]);

  return (
    <SkinContext.Provider value={skin}>
      <View role="main" style={styles.fill}>
        <Ground color={color} gradient={gradient} ink={ink} />
        {underlay && (
          <>
            <View style={StyleSheet.absoluteFill}>{underlay}</View>
            <EngineStatus theme={appTheme} />
          </>
        )}
        <Column {...props}>
          <Animated.View style={[styles.edge, reachesUp && styles.inFront, edgeStyle]}>
            {(underlay || reachesUp) && <TopScrim stats={!!stats?.length} title={!props.hideTitle} />}
            <Header {...props} look={look} onHelp={() => setSheet('help')} onSettings={() => setSheet('settings')} />
            {!!stats?.length && <Stats items={stats} ink={look.ink} />}
          </Animated.View>
          <Body {...props} />
          {footer && <Footer style={edgeStyle}>{footer}</Footer>}
        </Column>
        <Sheet visible={sheet === 'help'} onClose={close} title="How it works">
          <Paragraphs>{help}</Paragraphs>
        </Sheet>
        <Sheet visible={sheet === 'settings'} onClose={close} title="Settings">
          {settings}
        </Sheet>
      </View>
    </SkinContext.Provider>
  );
}

const Paragraphs = ({ children }: { children: ReactNode }) => (
  <View style={styles.paragraphs}>
    {Children.map(children, (paragraph) => (typeof paragraph === 'string' ? <T dim>{paragraph}</T> : paragraph))}
  </View>
);

function Column({ underlay, keyboard, children }: ShellProps) {
  if (keyboard && !underlay) return <AboveKeyboard>{children}</AboveKeyboard>;
  return (
    <View style={styles.fill} pointerEvents={underlay ? 'box-none' : 'auto'}>
      {children}
    </View>
  );
}

function useSkin(background: ShellProps['background'], appTheme: Theme) {
  const accent = useContext(MiniAppContext)?.colors[0];
  const key = typeof background === 'object' ? background.join(',') : (background ?? '');
  return useMemo(() => (key ? skinFrom(key.split(','), accent, appTheme) : undefined), [key, accent, appTheme]);
}

type HeaderLook = { tone: Tone; ink: string; fill: string | undefined; gap: number };

export function headerLook({ tone, background, underlay, reachesUp }: ShellProps, skin: Theme | undefined, appTheme: Theme): HeaderLook {
  const inkFor = (theme: Theme) => (theme.mode === 'dark' ? 'light' : 'dark');
  const chosen = underlay || reachesUp ? 'light' : (tone ?? inkFor(skin ?? appTheme));
  const filled = !!(underlay || background);
  return {
    tone: chosen,
    ink: skin && !tone && !underlay && !reachesUp ? skin.text : INK[chosen],
    fill: underlay || reachesUp ? FILL_ON_ART : filled ? FILL[chosen] : undefined,
    gap: filled ? space.sm : 0,
  };
}

type HeaderProps = ShellProps & { look: HeaderLook; onHelp: () => void; onSettings: () => void };

function Header({ actions = [], onRestart, help, settings, look, onHelp, onSettings, ...titles }: HeaderProps) {
  const entry = useContext(MiniAppContext);
  const { top } = useSafeAreaInsets();

  const right: HeaderAction[] = [...actions];
  if (onRestart) right.push({ icon: 'restart', label: 'Restart', onPress: onRestart });
  if (help) right.push({ icon: 'help', label: 'How to play', onPress: onHelp });
  if (settings) right.push({ icon: 'tune-variant', label: 'Settings', onPress: onSettings });

  const button = { size: BUTTON, glyph: GLYPH, color: look.ink, bg: look.fill };
  return (
    <View pointerEvents="box-none">
      <View pointerEvents="box-none" style={[styles.header, { paddingTop: top + space.xs, gap: look.gap }]}>
        <IconButton icon="close" label="Close" onPress={leave} {...button} />
        {entry && <Heart id={entry.id} {...button} />}
        <View pointerEvents="box-none" style={[styles.right, { gap: look.gap }]}>
          {right.map((action) => (
            <IconButton key={action.label} {...action} {...button} />
          ))}
        </View>
      </View>
      <Title {...titles} ink={look.ink} inset={titleInset(entry ? 2 : 1, right.length, look.gap)} />
    </View>
  );
}

/** The same on both sides, so that the title stands in the middle of the screen. */
export function titleInset(left: number, right: number, gap: number) {
  const buttons = Math.max(left, right);
  return SIDE + buttons * BUTTON + Math.max(0, buttons - 1) * gap + space.sm;
}

function Title({ title, subtitle, hideTitle, ink, inset }: ShellProps & { ink: string; inset: number }) {
  const entry = useContext(MiniAppContext);
  const { top } = useSafeAreaInsets();
  const room = useWindowDimensions().width - 2 * inset;
  const large = useLargeText();
  if (hideTitle) return null;
  return (
    <View pointerEvents="none" style={[styles.title, { top: top + space.xs }]}>
      <WholeLine variant="heading" color={ink} room={room} accessibilityRole="header">
        {title ?? entry?.title ?? ''}
      </WholeLine>
      {subtitle && (
        <WholeLine variant="caption" color={alpha(ink, QUIET)} room={large ? 0 : room}>
          {subtitle}
        </WholeLine>
      )}
    </View>
  );
}

/** Smaller than this a title would look like a mistake. Enlarged letters may shrink to the same size. */
const SMALLEST_TITLE = 0.82;

/** A line that is drawn only if all of it has room, if need be a little smaller. A screen reader has it in any case. */
function WholeLine({ room, color, ...text }: TProps & { room: number }) {
  const [width, setWidth] = useState<number>();
  const fit = width ? Math.min(1, room / width) : 0;
  const drawn = fit >= SMALLEST_TITLE / Math.max(1, useFontScale());
  return (
    <T
      numberOfLines={1}
      color={drawn ? color : 'transparent'}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={drawn ? { transform: [{ scale: fit }] } : styles.undrawn}
      {...text}
    />
  );
}

type HeartProps = { id: string; size: number; glyph: number; color: string; bg?: string };

function Heart({ id, ...button }: HeartProps) {
  const loved = useStats((s) => s.favorites.includes(id));
  const toggle = useStats((s) => s.toggleFavorite);
  return (
    <IconButton
      icon={loved ? 'heart' : 'heart-outline'}
      label={loved ? 'Remove from favourites' : 'Add to favourites'}
      onPress={() => toggle(id)}
      {...button}
    />
  );
}

function Stats({ items, ink }: { items: readonly StatItem[]; ink: string }) {
  return (
    <View pointerEvents="none" accessible accessibilityLabel={items.map((s) => `${s.label} ${s.value}`).join(', ')} style={styles.stats}>
      {items.map(({ label, value }, i) => (
        <View key={label} style={styles.stat}>
          {i > 0 && <View style={[styles.dot, { backgroundColor: ink }]} />}
          <T variant="mono" color={ink} style={styles.statValue}>
            {String(value)}
          </T>
          <T variant="caption" color={alpha(ink, QUIET)}>
            {label}
          </T>
        </View>
      ))}
    </View>
  );
}

function Body(props: ShellProps) {
  return props.scroll ? <ScrollingBody {...props} /> : <MeasuredBody {...props} />;
}

function ScrollingBody({ children, footer, contentStyle }: ShellProps) {
  const report = useContext(ReportAreaContext);
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      style={styles.fill}
      contentContainerStyle={[styles.scrolled, { paddingBottom: footer ? space[20] : bottom + space.xl }, contentStyle]}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      onLayout={(event) => report?.(sizeOf(event))}
    >
      {children}
    </ScrollView>
  );
}

/** Shows its children once it knows the size that they have. */
function MeasuredBody({ children, underlay, reachesUp, contentStyle }: ShellProps) {
  const report = useContext(ReportAreaContext);
  const [size, setSize] = useState<PlayArea>();
  const measure = (event: LayoutChangeEvent) => {
    const next = size ? steady(size, sizeOf(event)) : sizeOf(event);
    if (next === size) return;
    setSize(next);
    report?.(next);
  };
  return (
    <View
      style={[styles.fill, !reachesUp && styles.clipped, contentStyle]}
      pointerEvents={underlay ? 'box-none' : 'auto'}
      onLayout={measure}
    >
      {size && <AreaContext.Provider value={size}>{children}</AreaContext.Provider>}
    </View>
  );
}

function Footer({ children, style }: { children: ReactNode; style: ShellProps['edgeStyle'] }) {
  const { bottom } = useSafeAreaInsets();
  return <Animated.View style={[styles.footer, { paddingBottom: bottom + space.md }, style]}>{children}</Animated.View>;
}

/** What lies behind everything in a frame. */
export function Ground({ color, gradient, ink }: FrameGround) {
  const focused = useIsFocused();
  const [first = 'transparent', second = first, ...rest] = gradient ?? [];
  return (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: color }]}>
      {focused && <SystemBars ink={ink} />}
      {gradient && <LinearGradient colors={[first, second, ...rest]} style={StyleSheet.absoluteFill} />}
    </View>
  );
}

/** How much of the shade is left where it fades without an edge. */
const LEFT = [1, 0.83, 0.52, 0.22, 0.065, 0] as const;
/** What the light ink needs over plain white. */
const STANDS_OUT = 3.1;

/** In a deep tone of the mini-app's own colour: plain black would lie on light art like dust. */
export function shadeOf(ground = '#000000') {
  const own = parseColor(ground) ?? BLACK;
  const grey = luminance(own) ** 0.45 * 255;
  const colourful = 120 / Math.max(30, ...own.map((part) => Math.abs(part - grey))); // pale grounds would give a grey one
  const [red, green, blue] = own.map((part) => 0.38 * clamp(grey + colourful * (part - grey), 0, 255));
  const tone = [red, green, blue] as const;
  const ink = parseColor(INK.light) ?? WHITE;
  let deep = 0.4;
  while (contrast(ink, mix(WHITE, tone, deep)) < STANDS_OUT) deep += 0.01;
  return LEFT.map((left) => rgba(tone, deep * left));
}

/** Where each of them stands, in points below the header's last words. */
const FADE = [0, 12, 26, 42, 56, 72] as const;

/** Keeps the light header readable over the brightest art. */
function TopScrim({ stats, title }: { stats: boolean; title: boolean }) {
  const ground = useContext(MiniAppContext)?.colors[1]; // what its picture and its room are made of
  const shades = useMemo(() => shadeOf(ground), [ground]);
  const { top } = useSafeAreaInsets();
  const foot = top + (stats ? 74 : 36);
  const height = foot + 72;
  return (
    <LinearGradient
      pointerEvents="none"
      colors={[shades[0], shades[0], ...shades.slice(1)]}
      locations={[0, foot / height, ...FADE.slice(1).map((below) => (foot + below) / height)]}
      style={[styles.topScrim, { height, opacity: title || stats ? 1 : 0.6 }]} // the buttons have a shade of their own
    />
  );
}

function EngineStatus({ theme }: { theme: Theme }) {
  const { state, retry } = useGodotStatus();
  if (state !== 'loading' && state !== 'error') return null;
  return (
    <View pointerEvents="box-none" style={[StyleSheet.absoluteFill, styles.status]}>
      <View pointerEvents="none">
        {state === 'loading' ? (
          // Most games stand there sooner, under a picture of their last visit.
          <Animated.View entering={fadeIn(300, 800)}>
            <ActivityIndicator accessibilityLabel="Opening" color={theme.textDim} />
          </Animated.View>
        ) : (
          <T center color={theme.text}>
            This one didn't open.
          </T>
        )}
      </View>
      {state === 'error' && <Button label="Try again" variant="secondary" onPress={retry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  edge: { pointerEvents: 'box-none' },
  paragraphs: { gap: space.md },
  inFront: { zIndex: 1 },
  clipped: { overflow: 'hidden' },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 52, paddingHorizontal: SIDE, paddingBottom: space.xs },
  right: { flexDirection: 'row', marginLeft: 'auto' },
  title: { position: 'absolute', left: 0, right: 0, height: BUTTON, alignItems: 'center', justifyContent: 'center' },
  undrawn: { position: 'absolute' }, // takes no room from the other line
  stats: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignItems: 'baseline',
    paddingHorizontal: space.lg,
    paddingBottom: space.sm,
  },
  stat: { flexDirection: 'row', alignItems: 'baseline', gap: 5 },
  statValue: { fontSize: 15, lineHeight: 20 },
  dot: { width: 3, height: 3, borderRadius: 1.5, opacity: 0.35, marginHorizontal: space.md, alignSelf: 'center' },
  scrolled: { paddingHorizontal: layout.gutter, paddingTop: space.md, gap: space.lg },
  footer: { paddingHorizontal: layout.gutter, paddingTop: space.md },
  topScrim: { position: 'absolute', top: 0, left: 0, right: 0 },
  status: { alignItems: 'center', justifyContent: 'center', gap: space.md },
});
