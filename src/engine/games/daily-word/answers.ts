/**
 * Chosen by hand: everyday words, none that one would not like to read in bed. They are dealt in this order, one a day, so a new one goes
 * to the end.
 */
export const ANSWERS = `
  stall brush aside train steam quote thorn mercy knelt trick pleat forth giddy scent flint unite purse cling blaze pupil
  theme brine queen extra bushy peach leave below proof swish dusty melon twice dough going large jumbo taker ended await
  tooth skirt basic eaten cause wheel koala found llama above jewel fleet sharp judge waist crumb robot outer homey banjo
  saucy patch dress sound yearn every grove field solid gleam timid rural write trace zebra brisk flame chord brave soapy
  party bunch mania khaki begun crate drape beech frisk guard limbo paint stair furry riper baggy flick prune sixty ratio
  grace eagle lyric guppy slide lumpy hurry stalk would polar soggy motif alert shove bravo cheek sight awake blank steel
  maybe wrist stool mural askew organ cider draft lower check shown bread pudgy slick empty nomad mouth arena bunny habit
  wedge genie sloth blown canal yield drama allow react heard growl refer muted lathe raise grasp cramp snowy loyal eager
  shall basin hover adore flown mouse ledge icing mixed champ goose split dried cliff perky white camel urban hilly nutty
  shore crawl fizzy swing ounce print brain rocky notch slept ranch milky tiara radio bless dream rouse since flour mimic
  patty facet mango pinch board tabby cargo broom shade forum image start magic tribe spout entry arise choir often glove
  vocal robin shell agile coral holly stake tight chunk sleep orbit yeast clove stout these dwell salty click batch snake
  equal ought still hoist movie sonic again waved snout guess clump spree flash juice scope frill buddy lemon shift plush
  mound hence rhino visit stack truth group cheep oasis silly alpha woody slush nudge tasty ember scrap knead rinse other
  horse vital boost catch amaze braid steak verge offer shine clown think study candy drove motel clerk badge globe frame
  nurse spoon angel booth smell weave canoe flair point queue lodge began feast ready layer beard reuse drift pound belly
  throb sneak inner exist fluff slice heart ninth snack fifth drill shake match gamer scoot waltz mince sieve verse brace
  sauna fewer alike tweet shack latch wiper eight sleek charm wheat shrug merit glade optic royal hyena curio bacon finch
  chimp brass vista chain puree alley twirl daisy ferry spicy curve whole sheep puffy grass squat chart least amber worth
  unity plant spike carve kayak price flare onset petal smart broth lucky goody truck oddly shape totem crank smoky olden
  cameo swell hinge tenth voice colon trunk leaky dimly stove being daily foggy nobly dozed rainy mushy donor quiet china
  itchy right bingo chase gloss torch fluid hiker buyer enter style recap moist label quilt shiny witty truly excel maple
  trail hobby later viola press skies venue alone delta racer fuzzy denim minus vivid faded bleat sauce creek final tinge
  manor early tango pulse baked hatch grill ruler leafy brook story undid knock cheap tulip kitty carol align easel crisp
  arrow omega clink decoy union could leash domed prawn video hotel penny valet throw fully grand stage metro pause speak
  bride wider cacao sheer argue drawn their pouch irony bliss chose mixer joker coast swamp third brink grate whale shone
  beach three vinyl foyer glint tutor shaky elbow track brief young inlet trust flora which tower ripen surge panda music
  salon women midst gauge linen tweak stock ideal agent scale blink groom sandy cloak hound gravy puppy until villa plate
  ladle amply onion quack mossy crowd dance south widen piano gummy older quick photo roomy igloo polka agree rhyme mower
  hazel shrub glass clean straw given lunch sixth trade ditto stuff brand twist claim heron plank mason cocoa otter grown
  drive jolly loved dined stand blond ultra swarm plain rider court album rugby crush woven basis smith atlas dozen sleet
  uncle elect state flake beret comma flock shear barge great happy boast motor whirl idiom chant punch berry churn kneel
  metal baton teach wafer broad toast quota beige craft woman bulky curry mayor rusty pilot eater cloud plumb bench shirt
  attic bluff spell there award share topic lotus sweet elder merge satin fishy jumpy route chore floss repay naive fleck
  prove renew human learn dandy guide shout round brick prior light brown sugar yacht model chuck tough elves crepe sunny
  total grant vague chewy dusky where buggy array rally thing downy poach spare frock grain house steep chime actor birch
  heath climb broke fling issue reset bison graze regal mover solve noted croak spill guest dolly scrub while meter strap
  dryer liken swoop tummy piece aroma berth raven spine azure noble grade strum ridge bugle chess relay bumpy acorn rapid
  flaky weigh bloom toned crane stood pedal beady focus might whose fable glide known hello nerve place comic event patio
  cabin newly ahead tuner byway muddy towel cluck adorn wrote paler suede chick table rodeo drink finer pitch aisle forty
  vowel edged ghost scarf haven glare small civic break proud super bathe about doing bound plump logic spice glaze eerie
  cedar waver fence short token pasty focal tweed pluck flute coach upper thumb basil crest score blush comet spoke daddy
  chalk staff flung carry smile thump count skill unify cable seven query eased swirl water jetty thank cross bonus thick
  month birth stuck honey baker usual close quirk shady local chill sense paved clasp valve amuse major snore pizza arose
  cream panel apple olive built acute plane hunch stamp giant chest endow goofy cycle those swung order treat kiosk cover
  mount roost title frank sheet quite watch sorry relax north siren laser diver tried handy paste niece scene audio fresh
  stray depth canny froth threw peace heave tiger quest disco tempo peony diner fudge swept level reply shook block green
  stork fancy merry hitch poppy never dodge phone whisk blurt plaza crust begin fluke range bring ditch ankle jiffy duvet
  froze envoy grape yodel speed foamy apron shawl wagon apart trend newer whiff frost today pride fetch trout chair marsh
  alive lobby motto apply outdo woken swift earth ivory suite under blade march skate adopt first spool pecan gully ample
  moody spend cello bulge store clock jeans showy clear risen fauna crown dairy greet laugh after ebony solar diary noise
  spray thyme porch hardy width child valid angle class roast squid cater aloud river windy hedge ocean moose cloth value
  pasta jelly tidal prize opera floor novel poise shelf humid paper spent bagel adapt chirp breed maize curly float space
  enjoy along syrup pearl nylon stone touch chief snail tonic build flask lilac youth aglow power salad aloft cheer fifty
  perch mirth juicy sweep lunar tread stick night geese spark fried brake steer gooey heavy sheen world funny scoop usage
  front sport admit blend reach fixed misty
`
  .trim()
  .split(/\s+/);
