import { apps as arrangingAndDecorating } from './arranging-and-decorating';
import { apps as ballAndCoinGames } from './ball-and-coin-games';
import { apps as bedtimeScenesAndRest } from './bedtime-scenes-and-rest';
import { apps as boardGames } from './board-games';
import { apps as bowlsBoxesAndBeats } from './bowls-boxes-and-beats';
import { apps as breathing } from './breathing';
import { apps as burstsAndSparks } from './bursts-and-sparks';
import { apps as checkInsAndHabits } from './check-ins-and-habits';
import { apps as cuttingAndBreaking } from './cutting-and-breaking';
import { apps as deepCleaningAndRestoring } from './deep-cleaning-and-restoring';
import { apps as dotsPaddlesAndBlocks } from './dots-paddles-and-blocks';
import { apps as drawingSurfaces } from './drawing-surfaces';
import { apps as driftingAndCatching } from './drifting-and-catching';
import { apps as feelingsAndLettingGo } from './feelings-and-letting-go';
import { apps as flowAndTime } from './flow-and-time';
import { apps as generativeArtAndPaper } from './generative-art-and-paper';
import { apps as glassAndSneakerCleaning } from './glass-and-sneaker-cleaning';
import { apps as gridAndPathPuzzles } from './grid-and-path-puzzles';
import { apps as groomingAndSmoothing } from './grooming-and-smoothing';
import { apps as guidedMeditation } from './guided-meditation';
import { apps as hockeySpaceAndMelody } from './hockey-space-and-melody';
import { apps as householdChores } from './household-chores';
import { apps as meditationScenes } from './meditation-scenes';
import { apps as numberPuzzles } from './number-puzzles';
import { apps as paintingAndSketching } from './painting-and-sketching';
import { apps as patternArt } from './pattern-art';
import { apps as popPressAndSqueeze } from './pop-press-and-squeeze';
import { apps as rakingPressingAndMelting } from './raking-pressing-and-melting';
import { apps as revealingAndTidying } from './revealing-and-tidying';
import { apps as sleepScenes } from './sleep-scenes';
import { apps as slidingAndFittingPuzzles } from './sliding-and-fitting-puzzles';
import { apps as snakeBricksAndMerging } from './snake-bricks-and-merging';
import { apps as solitaireCardGames } from './solitaire-card-games';
import { apps as sortingAndMatchingPuzzles } from './sorting-and-matching-puzzles';
import { apps as spinnerPlaneAndChess } from './spinner-plane-and-chess';
import { apps as strategyAndTileGames } from './strategy-and-tile-games';
import { apps as stretchAndBounce } from './stretch-and-bounce';
import { apps as tabletopObjects } from './tabletop-objects';
import { apps as towerAndPowerWash } from './tower-and-power-wash';
import { apps as tunedInstruments } from './tuned-instruments';
import { apps as wordPuzzles } from './word-puzzles';
import { apps as worryAndBodyRelief } from './worry-and-body-relief';

/** Every mini-app as written down. The order is behaviour: it decides the order of tiles and feeds every seeded pick. */
export const LISTS = [
  ...breathing,
  ...guidedMeditation,
  ...meditationScenes,
  ...popPressAndSqueeze,
  ...stretchAndBounce,
  ...burstsAndSparks,
  ...flowAndTime,
  ...cuttingAndBreaking,
  ...revealingAndTidying,
  ...rakingPressingAndMelting,
  ...patternArt,
  ...paintingAndSketching,
  ...generativeArtAndPaper,
  ...numberPuzzles,
  ...gridAndPathPuzzles,
  ...slidingAndFittingPuzzles,
  ...sortingAndMatchingPuzzles,
  ...wordPuzzles,
  ...solitaireCardGames,
  ...boardGames,
  ...strategyAndTileGames,
  ...snakeBricksAndMerging,
  ...driftingAndCatching,
  ...dotsPaddlesAndBlocks,
  ...hockeySpaceAndMelody,
  ...tunedInstruments,
  ...bowlsBoxesAndBeats,
  ...sleepScenes,
  ...feelingsAndLettingGo,
  ...checkInsAndHabits,
  ...worryAndBodyRelief,
  ...bedtimeScenesAndRest,
  ...glassAndSneakerCleaning,
  ...householdChores,
  ...groomingAndSmoothing,
  ...arrangingAndDecorating,
  ...drawingSurfaces,
  ...towerAndPowerWash,
  ...ballAndCoinGames,
  ...deepCleaningAndRestoring,
  ...tabletopObjects,
  ...spinnerPlaneAndChess,
];
