/*
 * Says what each scene feels like: what floats through it and in which colour, what is heard, and
 * the line it opens with. Scenes list just what sets them apart, and moodFor lays that over a calm
 * default, so that callers get a complete mood for any string. From there the particles and colour
 * go to the painting of the particles, and the ambient sound to the visit. The words shown during
 * a visit and in the help are kept here as well.
 */
import type { AMBIENT } from '@/kit';
import type { SceneId } from '@/kit/look/art';

/**
 * A new kind also needs a count in COUNTS, a look in LOOKS and a case in poseOf. The length of the
 * name goes into the random seed in sow, so renaming a kind can scatter its particles differently,
 * and kinds with names of equal length, such as petals and leaves, begin from the same random
 * numbers in a view of the same width.
 */
export type ParticleKind = 'fireflies' | 'snow' | 'petals' | 'leaves' | 'bubbles' | 'rain' | 'motes' | 'mist' | 'stars';

/**
 * A complete mood with nothing optional, so whoever calls moodFor can read a field without
 * checking for it first.
 */
export type SceneMood = {
  particles: ParticleKind;
  /**
   * Parsed in paintParticles, where a text that gives no colour is replaced by white. Most looks
   * mix it with lighter or darker tones, so it is a starting point and not the exact colour on the
   * screen. Leaves take their inks from a list of their own.
   */
  color: string;
  /** What is heard there. */
  ambient: (typeof AMBIENT)[number]['id'];
  /** What a visit begins with. */
  line: string;
};

/**
 * The default beneath the scenes, which therefore has to fill in all the fields. Its particles,
 * colour and sound show through wherever a scene leaves them out. Its line is heard from only when
 * the scene is unknown, because the known ones must bring their own.
 */
const CALM: SceneMood = {
  particles: 'motes',
  color: '#FFF4D6',
  ambient: 'forest-birds',
  line: 'The light is soft here, and it is in no hurry.',
};

/**
 * The Record type makes a scene without an entry a compile error, and `line` is the one field an
 * entry must have. 'lake-dawn' gives just that, so it gets motes in '#FFF4D6' and 'forest-birds'.
 * 'bamboo' changes the sound alone and keeps the motes. An entry that picks other particles should
 * name a colour too, as these do, or they would be tinted with the warm cream meant for motes.
 */
export const MOODS: Record<SceneId, Pick<SceneMood, 'line'> & Partial<SceneMood>> = {
  'alpine-meadow': { ambient: 'wind', line: 'Wildflowers run all the way up to the snow.' },
  aurora: { particles: 'stars', color: '#E8FFF6', ambient: 'snow-wind', line: 'Green light ripples over a lake that is fast asleep.' },
  autumn: { particles: 'leaves', color: '#E8964A', line: 'The red trees look down at themselves in the lake.' },
  balloons: { line: 'Balloons rise without a sound into the morning.' },
  bamboo: { ambient: 'stream', line: 'Tall green stems creak softly as they sway.' },
  'bamboo-temple': { line: 'Stone lanterns show the way to the red gate.' },
  'beach-sunset': { ambient: 'ocean', line: 'The last wave of the day slides up the sand.' },
  'butterfly-garden': { particles: 'petals', color: '#FFD0E0', line: 'Something with orange wings flutters past you.' },
  'canal-boats': { ambient: 'stream', line: 'Evening lamps come on, one houseboat at a time.' },
  'cherry-blossom': { particles: 'petals', color: '#FBC9D6', line: 'Petals let go of the branch and take their time.' },
  'cloud-castle': { particles: 'motes', color: '#FFF6E6', ambient: 'wind', line: 'Up here you could walk on the clouds.' },
  'coral-lagoon': {
    particles: 'bubbles',
    color: '#E6FBFF',
    ambient: 'underwater',
    line: 'The lagoon is so clear that the boat seems to fly.',
  },
  'cozy-cabin': { ambient: 'fire', line: 'Snow outside, a fire inside, and a chair for you.' },
  'desert-dunes': { color: '#FFE2B8', ambient: 'wind', line: 'The wind has drawn one long curve in the sand.' },
  fjord: { particles: 'mist', color: '#FFFFFF', ambient: 'wind', line: 'Between the cliffs the water lies flat and dark.' },
  'forest-path': { ambient: 'forest-birds', line: 'Sunbeams cross the path, as thin as threads.' },
  'garden-gazebo': { particles: 'petals', color: '#FFE3EC', line: 'Where the flower path ends, a gazebo waits.' },
  greenhouse: { line: 'Under the glass it is warm and smells of earth.' },
  'hot-springs': { particles: 'mist', color: '#FFFFFF', ambient: 'waterfall', line: 'Steam curls off the warm pool into the cold air.' },
  island: { ambient: 'ocean', line: 'All around this small green island is only sea.' },
  jellyfish: { particles: 'bubbles', color: '#F0E6FF', ambient: 'underwater', line: 'Jellyfish open and close like slow, soft bells.' },
  'lake-dawn': { line: 'An empty boat rests on water like glass.' },
  'lantern-festival': {
    particles: 'fireflies',
    color: '#FFD08A',
    ambient: 'night-crickets',
    line: 'Hundreds of paper lights climb into the dark.',
  },
  lavender: { particles: 'petals', color: '#D7C3F5', line: 'Purple rows hum with the last bees of the day.' },
  library: { ambient: 'rain-roof', line: 'Old paper, lamplight, nobody in a hurry.' },
  lighthouse: { ambient: 'ocean', line: 'The great lamp turns, as it does every evening.' },
  'lotus-pond': { particles: 'petals', color: '#FFD3E2', ambient: 'stream', line: 'A lily pad rocks a little. Then the pond is calm.' },
  meadow: { line: 'One broad tree keeps a patch of shade for you.' },
  'moon-garden': {
    particles: 'fireflies',
    color: '#E9F7A8',
    ambient: 'night-crickets',
    line: 'White flowers stay awake for the full moon.',
  },
  'moonlit-sea': { particles: 'stars', color: '#F4F6FF', ambient: 'ocean', line: 'Silver pieces of the moon drift on the swell.' },
  'mossy-forest': { particles: 'fireflies', color: '#DDF7A0', ambient: 'stream', line: 'Moss has hushed everything, even your own steps.' },
  'mountain-ridges': { particles: 'mist', color: '#FFFFFF', ambient: 'wind', line: 'Ridge behind ridge, each one fainter than the last.' },
  'night-sky': { particles: 'stars', color: '#FFFFFF', ambient: 'night-crickets', line: 'Your tent glows below a river of stars.' },
  orchard: { particles: 'petals', color: '#FFF0F2', line: 'Apples ripen left and right of the soft grass.' },
  rainforest: { particles: 'mist', color: '#FFFFFF', ambient: 'rain', line: 'Drops roll off the ferns wherever you look.' },
  'rainy-street': { particles: 'rain', color: '#D8E6FF', ambient: 'rain', line: 'Rain taps on a red umbrella, and the puddles glow.' },
  'reading-nook': { ambient: 'rain-roof', line: 'The cushions by the window are already warm.' },
  'rice-terraces': { ambient: 'stream', line: 'Each terrace holds its own small piece of sky.' },
  'river-valley': { ambient: 'stream', line: 'Far below, a river wanders and is never late.' },
  'seaside-village': { ambient: 'ocean', line: 'Little boats nod to the painted houses.' },
  'snowy-village': {
    particles: 'snow',
    color: '#FFFFFF',
    ambient: 'snow-wind',
    line: 'Every window is lit. The snow falls without a word.',
  },
  'starry-desert': { particles: 'stars', color: '#FFF6E0', ambient: 'wind', line: 'A campfire crackles in a very wide silence.' },
  'sunflower-field': { line: 'A whole field of yellow faces greets you.' },
  'tea-garden': { particles: 'petals', color: '#FFE0EA', ambient: 'stream', line: 'You can smell the young leaves on these green hills.' },
  tulips: { particles: 'petals', color: '#FFC2C8', line: 'A windmill turns above long ribbons of colour.' },
  underwater: { particles: 'bubbles', color: '#E6FBFF', ambient: 'underwater', line: 'A turtle glides by and does not mind you at all.' },
  waterfall: { particles: 'mist', color: '#FFFFFF', ambient: 'waterfall', line: 'Water tumbles from ledge to ledge, white and cool.' },
  'winter-forest': { particles: 'snow', color: '#FFFFFF', ambient: 'snow-wind', line: 'The low sun draws long blue shadows on the snow.' },
};

/**
 * The order of the spreads matters: what comes from the scene replaces the default. An unknown
 * scene spreads undefined, which adds nothing, so plain CALM comes back. The check for an own key
 * is needed because the scene is any string, and a name like 'toString' would otherwise find
 * something inherited. A field written out as undefined in MOODS would still overwrite its
 * default, so leave it out instead. The result is a new object on each call, and changing it
 * leaves the tables as they are.
 */
export const moodFor = (scene: string): SceneMood => ({ ...CALM, ...(Object.hasOwn(MOODS, scene) ? MOODS[scene as SceneId] : undefined) });

/** Body, breath, the five ways to be somewhere, and why one may stay. */
export const PROMPTS = [
  'Unclench your hands, and leave a little room between your teeth.',
  'Take one slow breath, all the way in and all the way out.',
  'Look around you. Which colour do your eyes rest on first?',
  'Listen. Which sound is close by, and which is far away?',
  'Notice the air on your skin, still or moving, cool or warm…',
  'Feel what is beneath you. It carries your whole weight.',
  'There is a scent here too. Let it come to you…',
  'You are safe here. Nobody needs anything from you.',
  'Choose one small thing to remember, exactly as it is.',
  'This place is yours. You can come back whenever you like.',
];

/**
 * Stands outside PROMPTS, so stepping through that list never arrives at it.
 */
export const CLOSING = 'Come back when you are ready, and bring a little of this calm.';

/**
 * Shown both while choosing and during a visit, so the words have to make sense on either screen.
 * The lines, floating things and sound named here are the `guidance`, `particles` and `sound`
 * settings; keep the text in step with them.
 */
export const HELP = [
  'Choose a place where you would like to be, and rest there for a few minutes. It does not matter whether you have ever been there.',
  'The picture drifts slowly, and something that belongs to the place floats through it: fireflies at night, snow in winter, petals in spring. Now and then a line invites you to notice what you might see, hear and feel.',
  'Tap the picture to show or hide the controls. The lines, the floating things and the sound can be turned off in the settings.',
  'Later, on a bus or in a queue, you can picture the place again.',
];
