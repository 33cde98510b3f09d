/*
 * Pins down the arithmetic of the layout without rendering anything: widths of columns, places of
 * stops, sides and widths of labels, and the finished parts of the road. The numbers expected
 * follow from the spacing constants in the layout, so changing those means working them out again.
 */
import { Flag } from 'lucide-react'
import { describe, expect, test } from 'vitest'
import { finishedStretches, layoutTrack, startingStop } from './track-layout'
import type { StopState, TrackNode } from './track-node'

/** `g` is a checkpoint, `s` a step. */
const nodes = (stage: string, kinds: string, state: StopState = 'todo'): TrackNode[] =>
  [...kinds].map((kind, index) => ({
    ...{ id: `${stage}${index}`, stage, title: 'A step', icon: Flag, tone: 'neutral', who: '', due: '' },
    ...{ gate: kind === 'g', state },
  }))
const stages = ['one', 'three', 'none'].map(id => ({ id, t: id, hint: '' }))

describe('A track that lies', () => {
  test('gives each stage the room that its stops need', () => {
    const { columns, stops, width } = layoutTrack({
      stages,
      nodes: [...nodes('three', 'sss'), ...nodes('one', 's')],
    })
    // One stop fits the least width of 260, three need 2 * 92 + 2 * 148 = 480, and an empty stage
    // gets 210. A lone stop stands in the middle, at 130.
    expect(columns.map(({ width }) => width)).toEqual([260, 480, 210])
    expect(width).toBe(950)
    // in the order of the stages, whatever the order in which the stops came
    expect(stops.map(({ x }) => x)).toEqual([130, 260 + 92, 260 + 240, 260 + 388])
  })

  test('keeps labels clear of flags and of each other', () => {
    const { stops } = layoutTrack({ stages, nodes: nodes('one', 'gssg') })
    // Both checkpoints need the space above for their flags, and the second stop keeps clear of
    // the flag before it. Only the third is free to go above.
    expect(stops.map(({ label }) => label.side)).toEqual(['below', 'below', 'above', 'below'])
    // The first two are 148px apart on the same side, less 14 is 134. The others have more room
    // and stop at the limit of 184.
    expect(stops.map(({ label }) => label.width)).toEqual([134, 134, 184, 184])
  })
})

test('A road is coloured as far as steps are done, and begins where somebody is', () => {
  const [first, second, third, fourth] = nodes('one', 'ssss') as [TrackNode, TrackNode, TrackNode, TrackNode]
  const done = (node: TrackNode) => ({ ...node, state: 'done' as const })
  const road = [done(first), done(second), third, done(fourth)]
  // The first two stretches meet at 150 and become one, which ends halfway to the unfinished third
  // stop: (200 + 300) / 2 = 250. The fourth has no stop after it, so it runs to the end at 500.
  const stretches = finishedStretches(
    road.map((node, index) => ({ node, at: 100 + 100 * index })),
    500,
  )
  expect(stretches).toEqual([
    { from: 0, to: 250 },
    { from: 350, to: 500 },
  ])
  // Nobody is current here, so the last finished stop counts, even with an unfinished one before
  // it.
  expect(startingStop(road)?.id).toBe(fourth.id)
  expect(startingStop([...road, { ...third, id: 'here', state: 'current' }])?.id).toBe('here')
  // A stop that is still to do is no starting point.
  expect(startingStop([first])).toBeUndefined()
})
