/*
 * Puts together the welcome slides, three for each audience, as plain data: a scene, a title, a
 * body and the page it depends on. Nothing is filtered here; `page` goes along for whoever shows
 * the slides.
 */
import type { Audience } from './focus'
import { AppFrame, CallQueue, ChecklistRing, Journey, SearchBox } from './scenes'

/** `page` is the one it speaks of: who can't open that doesn't see the slide. */
const slide = (scene: () => React.ReactNode, title: string, body: string, page = '') => ({
  scene,
  title,
  body,
  page,
})

/**
 * The same for everybody, so it is made once; its place in the list differs, second for owners and
 * last for the rest.
 */
const SEARCH = slide(
  SearchBox,
  'Everything is one search away',
  'Press ⌘K (Ctrl K on Windows) anywhere to jump to a page, a person or an action. On your phone, tap Search at the top.',
)

/** What the welcome tells, by the kind of work somebody does. */
export function slidesFor(audience: Audience, company: string) {
  // An empty company name turns into words that fit the sentence, here "Your company, in one
  // place".
  if (audience === 'owner')
    return [
      slide(
        AppFrame,
        `${company || 'Your company'}, in one place`,
        'Your team, their onboarding, sales calls, filings and pay. Each part works on its own and shares one list of people.',
      ),
      SEARCH,
      slide(
        ChecklistRing,
        'Start with a few small steps',
        'Getting started sits at the bottom of the sidebar and ticks itself off as you go. Most companies finish it in their first hour.',
      ),
    ]
  if (audience === 'caller')
    return [
      slide(
        CallQueue,
        'Your calls for today, in order',
        'Today shows who to call next and why. Late calls come first, then the ones due now.',
      ),
      slide(
        ChecklistRing,
        'Log a call in two taps',
        'After each call, pick what happened. VexoKX sets the next step and the time for you.',
      ),
      SEARCH,
    ]
  // Everyone else. The first slide is the one that names a page, 'training.home'; the other two
  // suit any member.
  return [
    slide(
      Journey,
      'Your first weeks, step by step',
      'Onboarding shows what to do next and who checks it. Your progress saves as you go.',
      'training.home',
    ),
    slide(
      AppFrame,
      `Everyone at ${company || 'your company'}`,
      'Find your team, your profile and who you report to under People.',
    ),
    SEARCH,
  ]
}
