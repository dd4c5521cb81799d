/*
 * Supplies one bedtime story as a single constant: a short identifier, the title and teaser, a
 * scene key and the whole prose text. Nothing is computed here; loading the module builds one
 * object and importers share that same object, so changing a field at run time would show
 * everywhere it is used. The type import is erased when the code is compiled, so this module does
 * not load '../library' at run time, and that module can import the story without a circular load.
 * The text runs through one evening, from the clouds' habits to gathering them, bedding them down
 * and the dog falling asleep.
 */
import type { Story } from '../library';

/**
 * The body is a template literal, so its line breaks are part of the value: a blank line parts two
 * paragraphs, and indenting a paragraph to match the code would put those spaces into the text. A
 * backtick or a dollar sign followed by an opening brace would need escaping. The flock's size
 * appears in the teaser, near the start and in the closing count, so a new number must change in
 * all three. The clock also has to hold: clouds sink at about five, take an hour to come in, and
 * so are home around six, before the rain asked for after seven.
 */
export const cloudShepherd: Story = {
  id: 'cloud-shepherd',
  title: 'The Cloud Shepherd',
  teaser: 'Agnes and her dog bring four hundred clouds home for the night.',
  scene: 'cloud-castle',
  body: `Washing never dries in a cloud. That is why the king moved out, after one long winter of damp collars, and why nobody lives in the castle now except Agnes Tull, who does not mind damp, and her dog, who is a draught.

He came in under the kitchen door one November and lay down along the passage. Agnes tried a rolled-up blanket, and he moved the blanket. By the end of the week she was stepping over him, and by Christmas he had a name, which was Nip.

Agnes keeps clouds. There are about four hundred of them. It is hard to be exact, because when two clouds bump into each other they do not bounce. The weather office knows about her, in a general way, and sends her a calendar at New Year.

The high thin ones stay out all year and look after themselves. The little ones that go about in rows, like rolls on a tray, are no trouble either. The grey ones carry water and have to be spoken to firmly. But most of the flock are plain fair-weather clouds, round on top and flat underneath, and they go out at ten in the morning, when the fields below have warmed up, and they come home when the fields go cold.

In between there is not much for a shepherd to do. Agnes sits on the castle wall with her boots hanging over the county of Radnor and eats a pear.

At about five the clouds lose interest in being tall. You can see it come over them. Their heads, which have been boiling up all afternoon, go soft and sink down into their shoulders, and their edges begin to wander. That is the time to start.

“Come by, Nip,” says Agnes.

You cannot see a draught, only what he runs through. The stable door swings. The long grass on the battlements lies down in a line and gets up again. Then, a mile out, a sort of shiver passes along the edge of the flock, and the furthest clouds turn round and begin to drift towards home, looking as though they had thought of it themselves.

He never barks. Now and then, far off, he whistles in a keyhole.

They come in over the ridge with the low sun under them, pink along the belly, and the valleys go dark and light and dark again as they pass. It takes an hour. Agnes leans on the gate with her chin on her arms and says their names to herself, those that have kept the same shape long enough to be given one.

There is one who has been out over the sea and has taken on more than he can carry. He will never sleep like that. Agnes has a slate by the gate where she writes down who would be glad of rain, and tonight it says Mrs Pritchard, runner beans, after seven, if convenient. She walks him over there with a hand on his side. He rains for ten minutes, straight down and in a very small area, and comes back white and rather shy.

The last one in is always the smallest. He spends his days with a postman.

It is a steep round, the postman’s, with eleven farms on it and no trees. One hot morning last summer a bit of shade came up the road behind him, caught up, and stayed over his cap until the top of the hill. It has been there every morning since. Neither of them has ever mentioned it. But at the last gate the postman looks up and touches his cap, and the small cloud comes home late, and full of himself, and as big as a haystack.

“Four hundred or so,” says Agnes, and she writes that down.

Now they have to be put to bed, and this cannot be done up here, where there is nothing for them to lie on. So she lifts the pole from the bottom gate, the one on the valley side, and stands out of the way.

“Down you go.”

They go down through the pine woods, one behind another, feeling their way between the trunks. They go over walls without touching them. They find the low places, the river meadows, and the hollow behind the church, and there they let themselves down until they are lying on the grass.

In the villages people look out before they lock the door, and they say to one another that it has turned foggy. It is only the flock, lying down.

A cloud is a considerate thing to have outside the house. It puts itself between you and the road. It takes the edges off the church clock, so that the strokes come over the fields quite round, and it gathers round the one street lamp in the way that people stand about a stove, until there is neither a road nor a tomorrow to be seen from the window, only the near half of the garden, and along the end of it a broad white flank, rising and falling.

The smallest one has found the postman’s yard. It just fits. He has settled over the bicycle and the water butt and the back step, with one end of him tucked in under the kitchen sill, and in the morning the postman will find the saddle wet, and will wipe it with his sleeve, and say nothing.

High above them all, with the stars out and the gate standing open, Agnes rinses her cup and hangs up her scarf, which will not dry, and gets into the bed beside the stove, for the king’s bedroom has a fine view but the kitchen has the kitchen in it, and she lies and listens for the dog.

He comes in under the door as he did the first time. He goes once around the room, lifting a corner of the calendar, turning over the top ash in the grate, and passing, quite lightly, across her forehead, and then he stretches himself out along the foot of the door. You would not know that he was there, if it were not for a cobweb by the lower hinge. It swings, and it swings less, and after a long time, when he is properly asleep, it hangs still.`,
};
