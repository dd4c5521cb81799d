/*
 * Supplies one story as plain data: what its cover and caption show, and the text to be read.
 * `toShelf` derives the rest when the library loads, cutting the body into paragraphs at its blank
 * lines and counting words for the reading time. Its place on the shelf is decided by the lists in
 * the library, where it comes sixth and so stands on the right of the third board. The tests in
 * library.test.ts hold the text to a strict form, so an edit to the prose can fail them.
 */
import type { Story } from '../library';

/**
 * The body is a template literal, so each line break in it is part of the story: paragraphs need
 * exactly one blank line between them and no break or indent inside. Besides letters and spaces
 * the tests allow only , . : ? the hyphen and curly quotes, so digits, semicolons, exclamation
 * marks and straight quotes fail. There must be 20 to 28 paragraphs, here 22, each under 110
 * words, the first with at least 18. A reading time of 6 or 7 minutes means 880 to 1199 words.
 * Progress is saved as a share under `id`, so after an edit readers resume at the same proportion,
 * not the same sentence.
 */
export const bakeryDawn: Story = {
  id: 'bakery-dawn',
  title: 'The Bakery Before Dawn',
  teaser: 'While the village sleeps, the oven warms the baker’s empty bed.',
  scene: 'seaside-village',
  body: `Amparo goes to work in her slippers, because the bakery is underneath her bed. While the whole lane is asleep she comes down the stairs with one hand on the wall and takes her apron from its nail, and only then does she open her eyes properly.

Her nephew Brais arrives on his bicycle soon after. He is nineteen and does not speak until the last loaf is in. She has never held it against him.

The dough has been here all night. She mixed it before supper and left it in the long wooden trough under a blanket, and it has done most of the work on its own, while she slept on top of it, with a ceiling in between. Now she turns back a corner of the blanket. It has come up to the pencil mark. She puts two fingers in, and it sighs and sinks a little around them.

“Good,” she tells it.

The oven is a stone room with a very low ceiling. Amparo lit a fire in the middle of it before she went to bed, and now Brais rakes the embers out, swabs the floor with a wet sack on a pole, and stands back. Amparo throws in a pinch of flour and says the names of her four sisters. If the flour is black by the second sister, they leave the door open and wait. If it turns brown on the fourth, it is time.

Tonight it is black at Pilar. So they wait, and shape the loaves.

She weighs the first one, and after that her hands remember. She does two at a time, a palm on each, round and round on the floured board until the skin of the dough is tight and they sit up by themselves. Brais takes them from her and lays them in their baskets. The only sound in it is that of the dough on the wood, which is like socks on a staircase.

She knows who each of them is for. The big ones with a knot on top go up the hill, where there are children. The pharmacist wants his pale, and speaks of it as a medical matter. The two Souto brothers, who share a wall and have not been on terms since something about a ladder, buy one loaf between them, and Amparo cuts it.

Last comes the corn bread, which is too wet to stand. She ladles it out on cabbage leaves, a leaf to a loaf. When it is baked and the leaf is peeled away, all its veins will be there in the crust underneath, down to the smallest, like a country seen from very high up.

The long shovel for the oven is longer than the bakery. To use it they must first open the street door, and then the end of the handle goes out into the lane and comes in again, and out, and in. The man who sweeps the harbour steps at that hour has learned to bow. Before each loaf goes in, Brais gives it one long cut with a razor, on the slant, quickly, the way people sign their names. He has been allowed to since Christmas.

“Wind’s gone round,” says Brais, for the last loaf is in.

Amparo puts her head out and says that so it has. It is coming off the land now, and the sea at the bottom of the lane has gone flat and is only moving a few pebbles from one place to another. They drink their coffee out of bowls, sitting on the flour sacks. On a Monday the sacks are piled so high that their feet do not touch the floor. Today is Friday, and they do.

Then the bread comes out, and this is the part that Brais would never tell his friends about. They stand the loaves along the shelves, close but not touching. The cool air from the door reaches them. And in a moment, from the top shelf, there is a tick.

There is another, lower down.

Then it is the whole wall. It is the crusts, tightening as they cool, and cracking all over in lines as fine as hairs, sixty loaves at once and none of them loud. Bakers say that the bread is singing. It has no tune, and they stand in front of it, the large woman and the thin boy, with their arms hanging down, until it has nearly done.

The crew of the Santa Rita come by for theirs, in the dark. They put the loaves inside their jackets, against their shirts, and go off down to the boat very upright, holding themselves with both arms.

After them comes the light, grey to begin with, and then with some colour in it. A shutter opens on the hill, and then one further along. Somebody waters a geranium and it drips on somebody else’s step.

“Good morning, Amparo,” says the pharmacist, on the doorstep. “Good night,” says Amparo. They have said this every day for twenty years. It was a joke for the first two.

Brais has the shop now, and the little bell. She hangs the apron on its nail, shakes the flour out of her slippers, and goes up.

All night, while she was standing next to it, the oven has been giving its heat to the stones around it, and the stones have passed it up to the beams, and the beams to the floor, and the floor, which has nowhere else to send it, to the legs of the bed and the mattress and the folded blanket. When she gets in, it is like getting into a place that someone has been keeping for her.

Through the slats come thin stripes of morning, and they lie across the blanket and go up and down as she breathes. Below her the last of the loaves are still ticking, one and then, after a time, one.

And outside the village goes to its work, with its keys and baskets and its good mornings, and where the lane passes under her window people drop their voices for the length of one blue wall, and take them up again at the corner, without having to think about it, as their parents did for the baker before her, so that a small piece of the night is left standing there in the sunshine until noon, with Amparo asleep in the middle of it.`,
};
