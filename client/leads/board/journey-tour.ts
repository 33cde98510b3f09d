/*
 * Registers the guided tour of the journey page, one entry for each thing it points at. It runs on
 * import, which journey-board-page does for that effect alone.
 */
import { registerTour } from '../../ui/tours'

// Each `at` is a mark on an element, such as data-tour="journey-phases" in PhaseNav, so rename
// both together. Some marks come and go: "journey-who" is there for managers only.
registerTour('leads.journey', 'Journey', [
  {
    at: 'journey-phases',
    title: 'Pick a phase',
    body: 'Each phase shows its open leads. Tap one to see them.',
    result: 'The list below follows that phase.',
  },
  {
    at: 'journey-show',
    title: 'Narrow by step',
    body: 'Show one step only, or every lead with a note.',
    result: 'Only those leads stay on screen.',
  },
  {
    at: 'journey-who',
    title: 'Everyone or mine',
    body: 'Managers and assigners see the whole team. Switch to Mine for your own leads.',
    result: 'Counts and lists change to match.',
  },
  {
    at: 'lead-group',
    title: 'Grouped by step',
    body: 'Each group is one step, with what to do there.',
    result: 'Leads move on their own as calls are logged.',
  },
  {
    at: 'lead-step-pill',
    title: 'Act from the list',
    body: 'Call steps dial straight away. Other steps open the lead.',
    result: 'After a call, log it in After the call.',
  },
])
