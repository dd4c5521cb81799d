// All that is said in the practice. Each line has its time: read aloud and slowly it must leave a pause.

export type Length = 'long' | 'short';
export type Ending = 'sleep' | 'wake';

/** Seconds in the long practice and in the short one, which leaves out what has 0; the part of the body that is lit; the words. */
export type Line = readonly [long: number, short: number, part: string | undefined, text: string];

/** A part of the body by its name, and the light on it. */
export type Named = readonly [text: string, part: string];

export const STAGES = [
  'Settling',
  'Sankalpa',
  'Rotation of awareness',
  'Breath awareness',
  'Opposites',
  'Visualisation',
  'Sankalpa',
  'Returning',
  'Into sleep',
];

export const SANKALPAS = [
  'I am calm and at ease.',
  'I rest deeply and wake refreshed.',
  'I am kind to myself.',
  'I meet each day with patience.',
  'I am enough, just as I am.',
  'My body knows how to rest and heal.',
];

const LEAVE: Record<Ending, string> = {
  sleep: 'If sleep comes along the way, let it. Nothing is lost.',
  wake: 'Make yourself a quiet promise: I will stay awake.',
};

export const settling = (ending: Ending): Line[] => [
  [14, 14, 'body', 'Lie on your back. Rest your arms a little away from you, with the palms turned up.'],
  [14, 14, 'body', 'Let your feet fall open. Move whatever still wants to move, and then be still.'],
  [10, 10, 'eyes', 'Rest your eyes on the words. When they want to close, let them. You miss nothing.'],
  [11, 11, 'breath', 'Take one deep breath in, and let it all out with a sigh.'],
  [14, 0, undefined, 'You cannot do this wrong. It is rest, with you there to notice it.'],
  [10, 10, undefined, LEAVE[ending]],
  [16, 11, 'ears', 'Listen for sounds far away. Go from one to the next, and keep none of them.'],
  [14, 0, 'ears', 'Now the sounds close by. The room around you. Perhaps your own breath.'],
  [14, 14, 'back', 'Feel where you are held from below: the head, the shoulders, the hips, the heels.'],
  [12, 0, 'body', 'Your whole body, lying here, at rest.'],
  [10, 10, undefined, 'Say to yourself, without a sound: this is yoga nidra, and I am here.'],
];

export const resolve = (sankalpa: string): Line[] => [
  [10, 10, 'heart', 'Bring your sankalpa to mind, the few kind words that are yours.'],
  [6, 6, 'heart', 'Say them three times, in silence.'],
  ...Array<Line>(3).fill([12, 9, 'heart', sankalpa]),
  [10, 10, undefined, 'Now let them go, like a seed pressed into soft earth.'],
];

export const HOW_TO_FEEL = 'You will meet each part of your body by its name. Feel it, and leave it as it is.';
export const RIGHT_HAND = 'Go to your right hand.';
export const LEFT_HAND = 'Now go to your left hand.';
export const BACK = 'Now the back of your body.';
export const FRONT = 'Now your head, and the front of your body.';
export const WHOLE: Named = ['The whole body, together', 'body'];

/** The same for the left side. Only the first "right" of a text becomes "left", so none may stand in a word before it, as in "bright". */
export const mirrored = (right: readonly Named[]) =>
  right.map(([text, part]): Named => [text.replace('Right', 'Left').replace('right', 'left'), part.replace('r-', 'l-')]);

export const SIDE_LONG: Named[] = [
  ['The thumb of the right hand', 'r-thumb'],
  ['The second finger', 'r-f2'],
  ['The third finger', 'r-f3'],
  ['The fourth finger', 'r-f4'],
  ['The fifth finger', 'r-f5'],
  ['The palm of the hand', 'r-hand'],
  ['The back of the hand', 'r-hand'],
  ['The wrist', 'r-wrist'],
  ['The forearm', 'r-forearm'],
  ['The elbow', 'r-elbow'],
  ['The upper arm', 'r-upperarm'],
  ['The shoulder', 'r-shoulder'],
  ['The armpit', 'r-armpit'],
  ['The right side of the waist', 'r-waist'],
  ['The right hip', 'r-hip'],
  ['The thigh', 'r-thigh'],
  ['The kneecap', 'r-knee'],
  ['The calf', 'r-calf'],
  ['The ankle', 'r-ankle'],
  ['The heel', 'r-heel'],
  ['The sole of the foot', 'r-foot'],
  ['The top of the foot', 'r-foot'],
  ['The big toe', 'r-t1'],
  ['The second toe', 'r-t2'],
  ['The third toe', 'r-t3'],
  ['The fourth toe', 'r-t4'],
  ['The fifth toe', 'r-t5'],
];

export const BACK_LONG: Named[] = [
  ['The right shoulder blade', 'r-blade'],
  ['The left shoulder blade', 'l-blade'],
  ['The whole spine', 'spine'],
  ['The whole back', 'back'],
];

export const FRONT_LONG: Named[] = [
  ['The top of the head', 'crown'],
  ['The forehead', 'forehead'],
  ['The right eyebrow', 'r-brow'],
  ['The left eyebrow', 'l-brow'],
  ['The space between the eyebrows', 'brow-centre'],
  ['The right eye', 'r-eye'],
  ['The left eye', 'l-eye'],
  ['The right ear', 'r-ear'],
  ['The left ear', 'l-ear'],
  ['The right cheek', 'r-cheek'],
  ['The left cheek', 'l-cheek'],
  ['The nose', 'nose'],
  ['The tip of the nose', 'nose'],
  ['The upper lip', 'lips'],
  ['The lower lip', 'lips'],
  ['The chin', 'chin'],
  ['The throat', 'throat'],
  ['The right side of the chest', 'r-chest'],
  ['The left side of the chest', 'l-chest'],
  ['The navel', 'navel'],
  ['The belly', 'belly'],
];

export const WHOLE_LONG: Named[] = [
  ['The whole right leg', 'r-leg'],
  ['The whole left leg', 'l-leg'],
  ['Both legs together', 'legs'],
  ['The whole right arm', 'r-arm'],
  ['The whole left arm', 'l-arm'],
  ['Both arms together', 'arms'],
  ['The whole back', 'back'],
  ['The whole front of the body', 'torso'],
  ['The whole head', 'head'],
];

export const SIDE_SHORT: Named[] = [
  ['The right hand', 'r-hand'],
  ['The right forearm', 'r-forearm'],
  ['The right upper arm', 'r-upperarm'],
  ['The right shoulder', 'r-shoulder'],
  ['The right side of the waist', 'r-waist'],
  ['The right hip', 'r-hip'],
  ['The right thigh', 'r-thigh'],
  ['The right knee', 'r-knee'],
  ['The right calf', 'r-calf'],
  ['The right foot', 'r-foot'],
  ['All the toes of the right foot', 'r-toes'],
];

export const BACK_SHORT: Named[] = [['The whole back', 'back']];

export const FRONT_SHORT: Named[] = [
  ['The forehead', 'forehead'],
  ['The space between the eyebrows', 'brow-centre'],
  ['Both eyes', 'eyes'],
  ['Both cheeks', 'cheeks'],
  ['The lips', 'lips'],
  ['The throat', 'throat'],
  ['The chest', 'chest'],
  ['The belly', 'belly'],
];

export const LIMBS_SHORT: Named[] = [
  ['Both legs together', 'legs'],
  ['Both arms together', 'arms'],
];

const counted = (from: number) =>
  Array.from({ length: from }, (_, i): Line => [7, 6, 'breath', `Breathing in… ${from - i}\nBreathing out… ${from - i}`]);

export const breath = (from: number): Line[] => [
  [12, 10, 'breath', 'Feel your breath come and go. It needs no help from you.'],
  [12, 10, 'nose', 'Feel it in your nostrils: cool on its way in, warm on its way out.'],
  [12, 12, 'breath', `Count your breaths backwards from ${from} to 1. If you lose count, begin again at ${from}.`],
  ...counted(from),
  [10, 10, 'breath', 'Let the numbers go. Only the breath is left.'],
];

export const OPPOSITES: Line[] = [
  [12, 10, 'heavy', 'Let your whole body grow heavy, as heavy as wet sand.'],
  [14, 12, 'heavy', 'Heavy arms. Heavy legs. A heavy head that sinks a little deeper.'],
  [10, 0, 'heavy', 'Heavy, everywhere at once.'],
  [12, 10, 'light', 'Now the weight drains away. Your whole body grows light.'],
  [14, 12, 'light', 'So light that it begins to float, just above the place where it lay.'],
  [10, 0, 'light', 'Light, everywhere at once.'],
  [14, 0, 'warm', 'Remember being warm all the way through. Sun on your back. A bath in winter.'],
  [12, 0, 'warm', 'Let that warmth spread through your whole body.'],
  [14, 0, 'cool', 'Remember being cool on a hot day. Deep shade. A stream around your ankles.'],
  [12, 0, 'cool', 'Let that coolness pass over your whole body.'],
];

export const IMAGES_LONG = [
  'Still water in a stone bowl',
  'A candle flame that hardly moves',
  'The moon, low over a field',
  'A white flower, closing for the night',
  'Small waves, running out on the sand',
  'A bird, high up, gliding home',
  'Snow falling on a quiet road',
  'A cat asleep in a patch of sun',
  'A path through tall grass',
  'Stars over a dark hill',
  'Sunrise on a white wall',
  'A feather, slow on its way down',
  'A lake without any wind',
  'Rain at the window, and you inside',
  'A lantern beside an open door',
  'A soft blanket, drawn up over you',
];

export const IMAGES_SHORT = [0, 1, 2, 3, 6, 9, 11, 15].map((i) => IMAGES_LONG[i]);

export const pictures = (images: readonly string[]): Line[] => [
  [10, 10, 'brow-centre', 'Some pictures will come now. See each one, and let it pass.'],
  ...images.map((image): Line => [6, 5, 'brow-centre', image]),
  [12, 12, 'brow-centre', 'The pictures are gone. Look into the dark space behind your closed eyes.'],
  [14, 0, 'brow-centre', 'If a colour shows there, or a shape, watch it. If nothing does, watch the dark.'],
  [14, 8, 'brow-centre', 'Rest here, and know that you are resting.'],
];

export const resolveAgain = (sankalpa: string): Line[] => [
  [8, 8, 'heart', 'Your sankalpa once more. Say it three times, softly.'],
  ...Array<Line>(3).fill([10, 7, 'heart', sankalpa]),
];

export const CLOSE: Record<Ending, Line[]> = {
  wake: [
    [12, 12, 'breath', 'Come back to your breath. It lifts you a little, and sets you down.'],
    [10, 10, 'body', 'Feel your whole body again, and what it lies on.'],
    [10, 10, 'ears', 'Remember the room. Hear what there is to hear.'],
    [10, 10, 'body', 'Move your fingers and your toes. Then stretch, as long as you like.'],
    [12, 12, 'body', 'Roll onto one side and stay a moment. Then come up to sit, without hurry.'],
    [10, 10, undefined, 'The practice is over. Take some of its quiet with you.'],
  ],
  sleep: [
    [12, 12, 'body', 'There is nothing left to do.'],
    [12, 12, 'heavy', 'Leave your body here, heavy and warm.'],
    [14, 14, 'body', 'Let your thoughts grow dim, the way a room does at dusk.'],
    [14, 14, undefined, 'You may fall asleep now. Everything else can wait.'],
    [20, 20, undefined, 'Rest.'],
  ],
};
