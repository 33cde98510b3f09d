/*
 * Gives each reached network a card that tells whether it uses the shared text, lets it have its
 * own, and holds the extra fields of Pinterest and Reddit. Nothing is stored here: texts and
 * fields are in `draft.tweaks`, open text boxes in `withOwnText`, and changes go up through the
 * callbacks. The assistant's help can fit a text to one network at a time.
 */
import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import type { NetworkTweak, PostDraft } from '../../../model/social/post'
import { isTooLong, postLength, subredditName, versionText } from '../../../model/social/post-rules'
import { Button } from '../../ui/button'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { VexoMark } from '../../ui/vexo-mark'
import { NetworkName } from './network-name'
import type { WritingHelp } from './use-writing'

interface NetworkVersionsProps {
  draft: PostDraft
  reached: SocialNetwork[]
  /** those shown with a text box of their own */
  withOwnText: SocialNetwork[]
  /**
   * Opens the text box without filling it; the card sends the first text separately through
   * `onTweak`.
   */
  onOwnText(network: SocialNetwork): void
  onSharedText(network: SocialNetwork): void
  /**
   * Gets just the changed fields, so they have to be merged into the network's tweak: replacing it
   * would lose a title when the link is typed.
   */
  onTweak(network: SocialNetwork, tweak: NetworkTweak): void
  help: WritingHelp
}

/** What single networks get in place of the text for all, or besides it. */
export function NetworkVersions({ reached, ...rest }: NetworkVersionsProps) {
  if (!reached.length) return null
  return (
    <section className="grid gap-2">
      <h3 className="font-medium text-compact">For each network</h3>
      {reached.map(network => (
        <VersionCard key={network} network={network} {...rest} />
      ))}
    </section>
  )
}

/**
 * `reached` is left out, as a card deals with its own network alone.
 */
interface VersionCardProps extends Omit<NetworkVersionsProps, 'reached'> {
  network: SocialNetwork
}

function VersionCard({
  network,
  draft,
  withOwnText,
  onOwnText,
  onSharedText,
  onTweak,
  help,
}: VersionCardProps) {
  const { label } = SOCIAL_NETWORKS[network]
  // Reddit is posted to by hand, after a reminder, so its card has no text of its own, no length
  // warning and no buttons for them.
  const isPosted = network !== 'reddit'
  // Goes by the list and not by the text, so that a box stays open when its text is cleared.
  const hasOwn = isPosted && withOwnText.includes(network)
  const tooLong = isPosted && isTooLong(network, draft)
  // Marks the card whose text is being written: its box is read-only and its spinner turns. The
  // button that asks for a fitted text is disabled on the other cards, too, while any is written.
  const isWritten = help.writing?.network === network
  // A network without a tweak yet gives an empty text and an empty rest. The text is split off
  // because the Pinterest and Reddit fields need just the rest.
  const { text = '', ...tweak } = draft.tweaks[network] ?? {}
  const set = (part: NetworkTweak) => onTweak(network, part)

  // Starts from a copy of the shared text, so that there is something to shorten. An own text that
  // is already in the draft is left as it is; one of nothing but spaces counts as empty.
  const writeOwn = () => {
    onOwnText(network)
    if (!text.trim()) set({ text: draft.body })
  }
  return (
    <div className={mergeClasses('grid gap-2.5 rounded-lg border border-line p-3', tooLong && 'border-bad')}>
      <div className="flex min-h-8 flex-wrap items-center gap-x-3 gap-y-1.5">
        <div className="flex min-w-0 flex-1 basis-36 flex-wrap items-center gap-x-3">
          <NetworkName network={network} />
          {!hasOwn && (
            <span className={mergeClasses('text-compact text-muted', tooLong && 'text-bad')}>
              {tooLong ? 'too long: needs its own version' : 'uses the post above'}
            </span>
          )}
        </div>
        {isPosted && (
          <span className="ml-auto flex flex-wrap gap-2">
            {(hasOwn || tooLong) && help.isOffered && (
              <Button
                variant="outline"
                size="sm"
                disabled={Boolean(help.writing)}
                onClick={() => void help.fitTo(network)}
              >
                {isWritten ? <Spinner /> : <VexoMark size={13} />}
                Vexo: fit for {label}
              </Button>
            )}
            <Button
              variant="ghost"
              size="sm"
              disabled={isWritten}
              onClick={hasOwn ? () => onSharedText(network) : writeOwn}
            >
              {hasOwn ? 'Use the post above' : 'Write its own'}
            </Button>
          </span>
        )}
      </div>
      {hasOwn && (
        <div className="grid gap-1">
          <FormTextArea
            aria-label={`Text for ${label}`}
            rows={4}
            readOnly={isWritten}
            value={text}
            onChange={next => set({ text: next })}
            className="resize-y"
          />
          <VersionLength network={network} draft={draft} />
        </div>
      )}
      {network === 'pinterest' && <PinFields tweak={tweak} onChange={set} />}
      {network === 'reddit' && <RedditFields tweak={tweak} onChange={set} />}
    </div>
  )
}

interface TweakProps {
  tweak: NetworkTweak
  onChange(part: NetworkTweak): void
}

/**
 * Each input sends its field alone, so typing a title doesn't touch the link.
 */
const PinFields = ({ tweak, onChange }: TweakProps) => (
  <div className="grid gap-2 sm:grid-cols-2">
    <FormInput
      aria-label="Pin title"
      placeholder="Pin title (up to 100 characters)"
      maxLength={100}
      value={tweak.title ?? ''}
      onChange={title => onChange({ title })}
    />
    <FormInput
      type="url"
      aria-label="Where the Pin leads"
      placeholder="Link (https://…)"
      value={tweak.link ?? ''}
      onChange={link => onChange({ link })}
    />
  </div>
)

/**
 * What is typed as the subreddit goes through `subredditName` before it is stored, so the input
 * shows the result and not the raw typing.
 */
const RedditFields = ({ tweak, onChange }: TweakProps) => (
  <>
    <div className="grid gap-2 sm:grid-cols-[1fr_2fr]">
      <FormInput
        aria-label="Subreddit (the name after r/)"
        placeholder="subreddit"
        autoCapitalize="none"
        spellCheck={false}
        value={tweak.subreddit ?? ''}
        onChange={typed => onChange({ subreddit: subredditName(typed) })}
      />
      <FormInput
        aria-label="Reddit title"
        placeholder="Title"
        maxLength={300}
        value={tweak.title ?? ''}
        onChange={title => onChange({ title })}
      />
    </div>
    <p className="text-compact text-muted">
      Reddit doesn't let apps post for businesses. At the time you choose, VexoKX reminds you and opens Reddit
      with the title and text filled in; check the subreddit's rules, add the picture there and post.
    </p>
  </>
)

/**
 * Counts what `versionText` gives for the network, by that network's own way of counting. The
 * number turns red above the limit; a text of exactly `max` still fits.
 */
function VersionLength({ network, draft }: { network: SocialNetwork; draft: PostDraft }) {
  const { max } = SOCIAL_NETWORKS[network]
  const count = postLength(network, versionText(network, draft))
  return (
    <p className={mergeClasses('num text-right text-muted text-xs', count > max && 'text-bad')}>
      {count.toLocaleString()} / {max.toLocaleString()}
    </p>
  )
}
