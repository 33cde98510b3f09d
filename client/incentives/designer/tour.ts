/*
 * Registers the guided tour of the scheme designer as a side effect of being imported, so the page
 * has to import it even though it exports nothing.
 */
import { registerTour } from '../../ui/tours'

// Each `at` names a `data-tour` attribute in the markup, such as `designer-who` around the name
// and audience fields; renaming one means renaming the other. The first two steps point at the
// template gallery, while `designer-who` and `designer-preview` exist only once the designer has
// taken its place, so the steps are never all on the screen together.
registerTour('incentives.scheme', 'Scheme designer', [
  {
    at: 'designer-gallery',
    title: 'Start from a template',
    body: 'Pick what you want to reward. You can change it all later.',
    result: 'The designer opens with rules filled in.',
  },
  {
    at: 'designer-blank',
    title: 'Or start blank',
    body: 'Build it rule by rule if no template fits.',
    result: 'You add each rule yourself.',
  },
  {
    at: 'designer-close',
    title: 'Leave any time',
    body: 'Nothing is saved until you save a draft.',
    result: 'You go back to Incentives.',
  },
  {
    at: 'designer-who',
    title: "Name it and pick who it's for",
    body: 'Mix roles, functions, teams or named people.',
    result: 'Only people switched on in Who can earn are paid.',
  },
  {
    at: 'designer-rule',
    title: 'Set the rules',
    body: 'Plain fields for each rule. Rare settings sit under More options.',
    result: 'Each rule reads back in plain words.',
  },
  {
    at: 'designer-add-rule',
    title: 'Add another rule',
    body: 'Commission, a bonus, a contest or a team pot. All rules pay together.',
    result: 'It appears as a new card to fill in.',
  },
  {
    at: 'designer-preview',
    title: 'What your team will read',
    body: 'The whole scheme in plain sentences, exactly as people will see it.',
    result: 'If it reads wrong, change the rule.',
  },
  {
    at: 'designer-try',
    title: 'Try it',
    body: 'Enter some sales to see what someone would earn.',
    result: 'It updates as you change rules.',
  },
  {
    at: 'designer-publish',
    title: 'Save or publish',
    body: 'Save draft keeps it private. Publish picks the start month.',
    result: 'Earlier months keep their numbers.',
  },
])
