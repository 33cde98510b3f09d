/*
 * Counts the open leads by stage and names a few in each, for one seller or for everyone whose
 * leads the asker sees. run loads the open leads once, narrows them to the asked owner in memory,
 * groups and sorts them by stage, and turns each group into a point of the answer. Where more
 * leads exist than were loaded, both the counts and the “no lead” answer speak of the loaded ones
 * alone, and the text says so.
 */
import { groupBy } from '../../../model/group-by'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill, somebody } from '../../kernel/skill'
import { linkTo, openLeads } from './find-lead'

export const leadStages = skill({
  name: 'leads_stages',
  title: 'Look in which stage leads are',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'How many leads are in each stage?',
    'Which leads are in which stage?',
    'Count the open leads by stage',
    'In which stages are the leads of {who}?',
    'কোন ধাপে কয়টা লিড আছে?',
    '{who} এর লিডগুলো কোন ধাপে আছে?',
  ],
  // those that came in lately are another question
  hears: text => (STILL_NEW.test(text) ? {} : undefined),
  takes: { who: somebody('whose; without it, those of all whom they see') },
  async run(work, { who }) {
    const { leads, next } = await openLeads(work)
    // The owner is filtered after loading, so with a further page left the count covers that
    // seller's leads among the loaded ones, not the seller's total.
    const shown = who ? leads.filter(({ owner }) => owner === who.id) : leads
    const whose = who ? ` of ${who.id === work.me.id ? 'yours' : who.name}` : ''
    const page = work.link('All leads', 'leads.list')
    // Tells the size of what was loaded and not of what is shown: with 1000 loaded and 12 of them
    // Tanvir's, it says “Of the 1,000 that came in first.”
    const among = next ? ` Of the ${leads.length.toLocaleString('en-IN')} that came in first.` : ''
    if (!shown.length) return { text: `No lead${whose} is open that you can see in ${page}.${among}` }
    // their numbers put them in order
    const stages = [...groupBy(shown, ({ stage }) => stage)].sort(([one], [other]) =>
      one.localeCompare(other),
    )
    return {
      text: [
        `**${plural(shown.length, 'open lead')}**${whose} by stage:${among}`,
        ...pointsOf(
          stages,
          ([stage, those]) => {
            // With 7 leads in a stage, 5 are linked and “and 2 more” follows; with 5 or fewer this
            // is 0 or below and nothing is added. The bold count is that of the whole group.
            const more = those.length - MOST_NAMED
            const names = those.slice(0, MOST_NAMED).map(lead => linkTo(work, lead))
            // The leading digit has done its work in the sort above and is cut off only here, so
            // sorting has to come first.
            return `${stage.replace(/^\d · /, '')}: **${those.length}** (${names.join(', ')}${more > 0 ? ` and ${more} more` : ''})`
          },
          page,
        ),
      ].join('\n'),
      found: plural(shown.length, 'lead'),
      isWritten: true,
    }
  },
})

/** "How many leads are still new?", "koyta lead ekhono notun?" */
const STILL_NEW = new RegExp(
  [
    '^(?:and |so )?(?:how many|which|what)(?: of (?:the|my|our))? leads (?:are|r) (?:(?:still|now|just) )*new(?: now)?[^\\p{L}\\p{N}]*$',
    '^(?:(?:koy|koto|kon|কয়|কত|কোন) ?(?:ta|gulo|gula|kon|টা|গুলো|গুলা|কোন)? )?(?:lead|লিড)(?: ?(?:gulo|gula|গুলো|গুলা))? (?:ekhono|akhono|এখনো|এখনও) (?:new|notun|নতুন)(?: (?:ach?h?e|ase|আছে))?[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const MOST_NAMED = 5
