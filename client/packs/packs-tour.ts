import { registerTour } from '../ui/tours'

registerTour('packs', 'Industry packs', [
  {
    at: 'packs-search',
    title: 'Find your industry',
    body: 'Type what you do: pharmacy, garments, coaching.',
    result: 'The list narrows as you type.',
  },
  {
    at: 'packs-card',
    title: 'Open a pack',
    body: 'See what it adds: filings and licences, how the industry sells, and joining steps.',
    result: 'Nothing changes until you press Add.',
  },
  {
    at: 'packs-added',
    title: "Packs you've added",
    body: "A tick marks packs already on your company. Adding one again only fills in what's missing.",
    result: 'Your own changes are kept.',
  },
  {
    at: 'packs-card',
    title: 'Add it',
    body: 'Inside a pack, Add to my company sends its filings to Compliance › Discover and sets up Leads and a joining journey.',
    result: 'You approve each filing before it reaches your calendar.',
  },
])
