/*
 * Registers the guided tour of the settings page when the module is loaded, so it has to be
 * imported to take effect. Each step's at value names the element it points to, as vexo-usage,
 * vexo-spend and vexo-model do with the data-tour attributes in the sections; rename one and the
 * other has to follow.
 */
import { registerTour } from '../../ui/tours'

registerTour('settings.vexo', 'Vexo settings', [
  {
    at: 'vexo-on',
    title: 'On or off for the company',
    body: "Off means nobody can use Vexo and nothing is spent. Your settings are kept for when it's back on.",
    result: 'It takes effect at once, for everyone.',
  },
  {
    at: 'vexo-levels',
    title: 'What Vexo may do, by level',
    body: "Vexo only ever has the person's own access. Choose whether it may act for them, only answer questions, or is off, and each person's monthly allowance.",
    result: 'Save to apply it to everyone at that level.',
  },
  {
    at: 'vexo-usage',
    title: 'Which usage',
    body: 'Pick the dates, a level or one person; every number and chart below follows.',
    result: 'Reset goes back to this month for everyone.',
  },
  {
    at: 'vexo-spend',
    title: 'What it costs',
    body: 'Spend against the monthly allowance, questions asked, who uses it, and any failures.',
  },
  {
    at: 'vexo-model',
    title: 'The model behind Vexo',
    body: 'Under Advanced: switch whenever you like. Access rules, approvals and allowances stay the same.',
    result: 'A busy model hands over to a backup, so work carries on.',
  },
])
