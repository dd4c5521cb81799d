/*
 * Defines a story told in the second person, in which handwritten labels lead the visitor through
 * a greenhouse from the door to a deckchair. The object is static data checked against the Story
 * type, and the import of that type leaves no trace in the compiled output. The text depends on
 * its order: the labels first give chores, then the visitor stops needing them, and the last ones
 * ask for quiet and for sitting down. After that the view climbs from the chair to the roof.
 * Moving a paragraph can therefore break a later one that leans on it.
 */
import type { Story } from '../library';

/**
 * Several details are set up early and used again at the end, so edit them in pairs. The rain
 * sounds like shelling peas in the second paragraph and again beside the deckchair. The toad's
 * label says “Staff”, which is the only thing that explains “the staff moves one foot” later. The
 * palm has two turrets, one on top of the other, and the closing sentence goes through the first
 * into the second; with a different number that climb would no longer fit. The can comes from
 * beside the tap and goes back there. The inner quotation marks are curly characters and need no
 * escaping in any kind of string literal.
 */
export const greenhouseRain: Story = {
  id: 'greenhouse-rain',
  title: 'The Greenhouse in the Rain',
  teaser: 'A friend is away, and her plants have messages for you.',
  scene: 'greenhouse',
  body: `The key is under the third flowerpot, the one with nothing in it, just as the postcard said. Nora has gone to stay with her brother, and she wonders whether you would look in on the glasshouse towards evening, if you happened to be passing, and if it happened to be raining.

It is raining. It has been at it since breakfast, in a steady sort of way, like someone shelling peas.

You turn the key and step inside, and the rain goes up. A moment ago it was on your hood. Now it is forty feet above you, on the other side of the glass, and is no longer any business of yours.

It is warm in here and smells of wet stone and tomato stalks. There is a hook for your coat. On the hook hangs a wooden plant label on a loop of string, and on the label, in square pencil letters, it says, “Hello. The can is by the tap.”

You look around for a list of things to do, and there is none. Then you see the next label.

It is tied to the tap. “Quarter turn. It sulks.” You give it a quarter turn, and after a while the water comes, out of the tank beneath the floor, where yesterday’s rain has been brought up to the temperature of the room. A plant does not care for a cold drink any more than you would in bed.

So that is how Nora has done it. She has written to you all over the greenhouse.

You fill the can and carry it down the middle path with your other arm held out for balance. The first on the left is a banana. Its leaves are as long as a door, and they have torn themselves into strips, the way they do, so that the wind may go through, although there has never been any wind in here.

“Drips,” says its label. “Means nothing by it.”

A drop goes down the back of your neck.

The tree fern stands further on, in its fur. It likes to be watered from above, into the crown, where the new fronds are still rolled up like the heads of violins. You have to go up two steps of the little ladder and pour very slowly. Nothing runs out at the bottom. You can hear it going down inside, for longer than seems possible, with small sounds of satisfaction.

The lemon wants half a can, and the vine wants leaving alone. By the third bench you find that you no longer read the labels first. You put a finger into the soil, up to the knuckle, and it tells you.

Then you do the floor.

This has nothing to do with dust. You go backwards down the path and let the water fall from the rose of the can on the flagstones, from side to side, until they are dark all over, and the damp comes up from them and the whole house breathes more easily. Gardeners call it damping down. It is the only kind of floor washing that leaves everything wetter.

Where the path ends, under the last bench, sits a toad. He looks at you, and you look at his label, which is stuck in the gravel beside him.

“Staff,” it says.

You step around him. He has the slugs to think of, and he is thinking of them.

There is an iron wheel on the wall with a handle. It is for the windows in the roof, and at dusk they have to come down, nearly all the way. You turn it, and high up a long row of panes bows all together, and the rain, which had been talking in one voice, now talks in a slightly lower one.

It has different things to say in different places. On the big panes it is a patter and on the small ones a tick. Over the door, where the gutter is, it has found a stone to play with. If you stand where the two paths meet you have all of it around you, and you stand there, with the empty can, for no reason connected with watering.

The palm is in the middle. It was planted by Nora’s grandfather, who had been told that it would stay small. When it came to the roof he took out a pane, and built a glass turret on top, just wide enough for a palm to go on in. That was one turret ago. There are two now, the second on top of the first.

The light is going. Some of the plants have noticed it before you did. The mimosa has shut its leaflets, pair by pair, and let its stalks hang down. On the shelf beside it the prayer plant has lifted up its broad striped leaves and laid them together, palm to palm, and they will stay so until morning.

This label is very small, and you have to bend down for it. “Shh,” it says.

You put the can back beside the tap, upside down, walking on the sides of your shoes.

And there, behind the tree fern, where the warm pipe runs along the wall, is something that you did not see on the way in. It is a deckchair, with a blanket over the arm. It has a label as well. “Needs sitting in. Do not water.”

You do as it says. The canvas takes you in slowly, creaking once, and the pipe is warm behind your knees, and from here you see the underneath of everything, the ribs of the banana leaves, and the undersides of the ferns with their neat brown rows of dots, and above those the white iron arches going away into the dusk.

A drop falls from one leaf to a lower leaf, and rests there, and falls to the next, and somewhere under the bench the staff moves one foot, and the rain goes on with its shelling, peas and peas and peas, an enormous bowl of them, with nobody waiting for dinner.

Your eyes travel up the trunk of the palm, ring by ring, a ring for every leaf that it has finished with, up past the arches and the last of the daylight and in at the first turret, and on, though they are closing, into the second, where there is one new leaf, still folded, with the whole wet evening drumming on the glass an inch away from it on every side, as near to the rain as anyone can be, and perfectly dry.`,
};
