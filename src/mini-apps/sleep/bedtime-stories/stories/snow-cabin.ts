/*
 * Provides a story in the second person and the present tense as a single typed object that is
 * built once, when the module is first loaded. Its text is laid out along one line, the edge of
 * the snow, with winter uphill and spring downhill, and the window, the hare and the bed are all
 * placed by it. Its clock is the drip from the roof, which slows as the frost comes down, so the
 * paragraphs cannot change places freely. The type import serves the compiler alone and adds no
 * dependency at run time.
 */
import type { Story } from '../library';

/**
 * “Tock” stands in six paragraphs of its own, and the gaps tell the time. At first the drip is a
 * little quicker than a pulse, later a whole page can be read between two drops, then the listener
 * has nearly given up, and the last drop freezes before it falls. An extra “Tock” near the end
 * would undo that. Each needs its blank lines, since the template literal keeps them as written.
 * Directions must agree as well: the hare is brown in front with his head on the grass and white
 * behind on the snow, and the sleeper’s head lies uphill, in the winter.
 */
export const snowCabin: Story = {
  id: 'snow-cabin',
  title: 'The Cabin at the Edge of the Snow',
  teaser: 'It is April on one side of the house and February on the other.',
  scene: 'cozy-cabin',
  body: `Below the cabin it is April. Above it February has not finished. The line between the two runs past the woodpile. You have been walking up towards it since lunch, with a loaf sticking out of your rucksack.

It is an exact line. The snow ends like a mattress, thick and rounded at the edge, and right up against it the snowbells are in flower. Some were too impatient to wait, and have come up through the last inch of ice, each in a hole that it melted for itself.

Every day the edge moves uphill by about the length of a boot. Yesterday it was at the chopping block. By Sunday it will be up behind the house.

You knock your boots against the step and go in.

It is one room. There is a stone hearth and a red armchair, and a rug that somebody’s mother must have been glad to get rid of. It smells of cold soot and candle ends. On the table lies the hut book, where everyone who stays here writes a line. “Left two tins of peaches,” says the last one. Under it another hand has written, “Found one. Very good.” Beside the book is a pack of cards, with a slip of paper round it to say which one is missing.

The kindling is ready beside the hearth, split thin, with a curl of birch bark laid on top. Whoever slept here last did that for you. In the morning you will do it for whoever is next, and you will probably try to make the curl a bit better.

The bark catches. The fire goes through the small wood quickly, like someone reading the first page, and then it gets to the logs and settles down.

Tock.

That is the roof. All day the sun has been on it, and the snow up there is melting and running down to the eaves, and outside the back window it drips on an upturned bucket.

Tock. Tock.

There is no clock in the cabin, and people have always used the bucket. At this time of the afternoon it is a little quicker than your pulse. You hang your socks on the string above the fire, and they begin to steam, first at the toes.

You fetch water from the April side, where it comes ready melted, and make soup from a potato and the heel of a sausage. While it cooks you stand at the side window, which has February on the left and April on the right. The firs have snow on every arm. The grass is wet and combed flat. And between them there is a hare.

You would not have noticed him if he had not scratched. At this time of year a mountain hare is changing his coat, and he does it from the front. This one is brown as far as the shoulders and white from there on. He has sat down right across the edge of the snow, with his head on the grass, and so he cannot be seen at either end.

You eat your soup out of the pan. You try to do it quietly, on account of the hare.

Tock.

It is slower already. The sun has gone off the roof, and behind the house the cold is coming down from the top of the mountain on foot.

There is a sliding noise overhead, like a heavy coat coming off a chair, and then a soft thump below the window. That was a piece of the roof’s winter. The cabin, being lighter, gives a creak. When you look out again it is dusk on both sides, and there is no hare, or none that you can find.

You put on a big log, the kind that does not need to be looked at. You sit down in the red chair with your feet towards the fire, and the chair lets out a breath that smells of other people’s pipes.

Tock.

Between that one and the next you have time to read a whole page in the hut book. Rain, and played cards. Sun, and mended the gate. Somebody called Ruth stayed for nine days in a September long ago, and wrote down only what she had seen from the step, which was a cow, and on another day the same cow. You take the pencil and think of putting down the hare, and then you leave him out, since he had gone to some trouble.

The bed is built against the wall, lengthways, from the uphill end of the cabin to the downhill end. You have brought the blankets over to the fire to warm, and now you carry them back, quickly, with the fire still in them.

Tock.

You lie down. Behind your head, on the other side of the planks, there is snow up to the sill, and the hush that comes off snow. Beyond your feet is the other wall, and beyond that is the grass, and a thin new stream running through the grass in the dark, talking all the time, like a child on the one evening when it may stay up.

So you have your head in the winter and your feet in the spring, and you can feel that it is the right way round.

The big log shifts, and shows its red side, and the light of it goes up the wall and over the beams and finds your socks on their string, quite dry now, and a little stiff, still holding the shape of somebody walking.

The frost has come down as far as the roof by now, and it meets the water there, which has been on its way to the eaves since the middle of the day, and slows it, and goes on slowing it, so that you listen for the bucket, and listen, and have nearly left off listening when it comes.

Tock.

And up under the edge of the roof, at the very end of a long clear icicle, the next drop has begun to gather, and it takes in a little of the firelight from the window, and grows, and leans, and gets as far as being round, and there the night closes over it, and it stays where it is, with a small red fire in the middle, until the morning.`,
};
