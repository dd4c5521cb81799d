import { GodotGame, Shell } from '@/kit';

/** Screens that are not simply called after their id. */
const NAMES: Record<string, string> = {
  kenken: 'KenKen',
  minesweeper: 'CalmMines',
  maze: 'MazeGarden',
  'nuts-bolts': 'NutsAndBolts',
  'two-dots': 'DotLink',
  freecell: 'FreeCell',
  tripeaks: 'TriPeaks',
  battleship: 'SeaBattle',
  chess: 'ChessApp',
  'nail-polish': 'NailSalon',
};

const pascalCase = (id: string) => id.replace(/(^|-)(.)/g, (_, _hyphen, letter: string) => letter.toUpperCase());

/** The screen of one engine game, in the form of a lazily loaded module. */
export function gameScreen(id: string) {
  const game = id.replaceAll('-', '_');
  const screen = () => <Shell underlay={<GodotGame game={game} />} />;
  screen.displayName = NAMES[id] ?? pascalCase(id);
  return { default: screen };
}
