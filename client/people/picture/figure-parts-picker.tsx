/*
 * Lays out the choices for each part of a figure as tiles, each drawn as the current figure with
 * that one part swapped. A click hands the tile's whole figure to onChange; the parent keeps it,
 * and nothing is stored here. The tab decides which hair is offered and whether beards appear.
 * Drawings follow a deferred copy of the figure, while the mark on the chosen tile follows the
 * fresh one.
 */
import { useDeferredValue } from 'react'
import type { FigureChoice, Gender } from '../../../model/people/face'
import { canHaveBeard, type FigureMaker, HAIR_BY_GENDER, HEADSCARF_STYLES } from '../../ui/figures'
import { Tabs } from '../../ui/tabs'
import {
  BEARD_STYLES,
  FIGURE_FEATURES,
  FIGURE_GENDER_TABS,
  featureStyles,
  GLASSES_STYLES,
  onTab,
  styleNumber,
} from './figure-parts'
import { FigureTiles } from './figure-tiles'

interface FigurePartsPickerProps {
  figure: FigureChoice
  tab: Gender
  seed: string
  maker?: FigureMaker
  isOwn: boolean
  /**
   * The tab is left out when only a part changed, and the parent then keeps its own.
   */
  onChange(figure: FigureChoice, tab?: Gender): void
}

/** Every part of a figure, each to be chosen by itself. */
export function FigurePartsPicker({ tab, seed, maker, isOwn, onChange, ...props }: FigurePartsPickerProps) {
  // more than a hundred drawings follow each choice; the preview doesn't wait for them
  const figure = useDeferredValue(props.figure)
  // Choosing any part also switches from photo back to figure, since the person is now clearly
  // working on the character.
  const tiles = { seed, maker, onChoose: (chosen: FigureChoice) => onChange({ ...chosen, use: 'figure' }) }
  // A part that isn't set counts as '', so a figure with no glasses field has "No glasses" marked.
  // The mark reads props.figure and so moves at once, even while the drawings lag behind.
  const choicesOf = (
    part: 'hair' | 'beard' | 'glasses',
    styles: string[],
    label: (style: string) => string,
  ) =>
    styles.map(style => ({
      label: label(style),
      figure: { ...figure, [part]: style },
      chosen: (props.figure[part] ?? '') === style,
    }))
  // The tab's hair is split into two groups that don't overlap. If there are no scarves, only the
  // second is shown, with its title left to screen readers.
  const hairs = HAIR_BY_GENDER[tab]
  const scarves = hairs.filter(style => HEADSCARF_STYLES.includes(style))
  const others = hairs.filter(style => !scarves.includes(style))

  // Outfit, eyes and the other features get an extra first choice, undefined, which clears the
  // part. It vanishes when the tile turns the figure into JSON, so the maker gets no value for it.
  return (
    <div className="grid min-w-0 gap-6">
      <Tabs
        label="Hairstyles"
        value={tab}
        onChange={chosen => onChange(onTab(props.figure, chosen as Gender), chosen as Gender)}
        tabs={FIGURE_GENDER_TABS.map(([id, label]) => ({ id, label }))}
      />
      {scarves.length > 0 && (
        <FigureTiles
          {...tiles}
          title="Hijab and headscarf"
          choices={choicesOf('hair', scarves, style => `Headscarf ${styleNumber(style)}`)}
        />
      )}
      <FigureTiles
        {...tiles}
        title="Hair"
        bare={!scarves.length}
        choices={choicesOf('hair', others, style => `Hairstyle ${styleNumber(style)}`)}
      />
      {canHaveBeard(tab) && (
        <FigureTiles
          {...tiles}
          small
          title="Beard and moustache"
          choices={choicesOf('beard', BEARD_STYLES, style =>
            style ? `Beard ${styleNumber(style)}` : 'No beard',
          )}
        />
      )}
      <FigureTiles
        {...tiles}
        small
        title="Glasses"
        choices={choicesOf('glasses', GLASSES_STYLES, style =>
          style ? `Glasses ${styleNumber(style)}` : 'No glasses',
        )}
      />
      {FIGURE_FEATURES.map(([feature, title]) => (
        <FigureTiles
          key={feature}
          {...tiles}
          small
          title={title}
          choices={[undefined, ...featureStyles(feature)].map(style => ({
            label: style
              ? `${title} ${styleNumber(style)}`
              : `${title}: the one drawn for ${isOwn ? 'you' : 'them'}`,
            figure: { ...figure, [feature]: style },
            chosen: props.figure[feature] === style,
          }))}
        />
      ))}
    </div>
  )
}
