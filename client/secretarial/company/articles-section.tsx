/*
 * Shows the settings that depend on the company's Articles and saves each by itself, with no
 * common button. The pills and the switch save on the click, the number and text fields through
 * the save-on-blur controls. Current values come from `useSettings`, while the book's view
 * supplies the directors and the seal picture.
 */
import { ChoicePills } from '../../ui/form/choice-pills'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { Card, Row, Section } from '../../ui/layout'
import { useBook } from '../use-book'
import { SaveNumberOnBlur, SaveOnBlurField } from './save-on-blur-field'
import { useSettings } from './use-settings'

/**
 * The signature quorum is only asked for while circulation is "yes". Another choice hides the
 * field but saves nothing except `circulation`. The seal switch is disabled until the book has a
 * seal picture.
 */
export function ArticlesSection() {
  const { view } = useBook()
  const { settings, save } = useSettings()
  // One third of the directors, rounded up, but at least two: 4 directors give 2, 7 give 3, and
  // none still give 2. It only appears in the hint and isn't saved.
  const quorum = Math.max(2, Math.ceil(view.directors.length / 3))
  return (
    <Section title="What your Articles allow">
      <Card>
        <Row className="flex-wrap">
          <Explained
            title="Resolutions by circulation"
            text="Neither the Act nor Table A allows them; your Articles must (BSS-6)."
          />
          <ChoicePills
            label="Resolutions by circulation"
            items={[
              ['yes', 'Allowed'],
              ['no', 'Not allowed'],
              ['unsure', 'Not sure'],
            ]}
            value={settings.circulation}
            onChange={circulation => save({ circulation })}
          />
        </Row>
        <Row>
          <Explained
            title="The company uses a seal"
            text={
              view.b.seal
                ? 'Optional since 2020. On certified copies, certificates and letters when on.'
                : 'Add the seal picture in Documents › Letter settings first.'
            }
          />
          <ToggleSwitch
            label="Uses a seal"
            on={settings.seal}
            disabled={!view.b.seal}
            onChange={() => save({ seal: !settings.seal })}
          />
        </Row>
      </Card>
      <div className="mt-4 grid gap-4 sm:grid-cols-2">
        {settings.circulation === 'yes' && (
          <SaveNumberOnBlur
            label="Signature quorum"
            hint="Directors who must sign for it to pass."
            value={settings.sigQuorum}
            onSave={sigQuorum => save({ sigQuorum })}
          />
        )}
        <SaveNumberOnBlur
          label="Board quorum"
          hint={`Blank: ${quorum} (one-third or two, BSS-1).`}
          value={settings.boardQuorum}
          onSave={boardQuorum => save({ boardQuorum })}
        />
        <SaveOnBlurField
          label="Usual meeting venue"
          hint="Blank: the registered office."
          value={settings.venue}
          onSave={venue => save({ venue })}
        />
      </div>
    </Section>
  )
}

/**
 * Starts 14rem wide and grows into the free space beside its control. `min-w-0` lets long text
 * wrap instead of pushing the control out of the row.
 */
const Explained = ({ title, text }: { title: string; text: string }) => (
  <div className="min-w-0 grow basis-56">
    <p className="font-medium text-sm">{title}</p>
    <p className="text-compact text-muted">{text}</p>
  </div>
)
