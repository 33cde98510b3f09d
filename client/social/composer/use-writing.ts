import { useState } from 'react'
import { toast } from 'sonner'
import type { VexoWriteRequest } from '../../../model/assistant/streams'
import type { SocialNetwork } from '../../../model/social/networks'
import { isTooLong, versionText } from '../../../model/social/post-rules'
import { useSocialWriter } from '../writing/use-social-writer'
import type { PostEditor } from './use-post-editor'

export type SimpleAction = Exclude<VexoWriteRequest['action'], 'reframe' | 'tailor' | 'campaign'>

interface Writing {
  action: VexoWriteRequest['action']
  /** whose own version it is; none for the text of all */
  network?: SocialNetwork | undefined
}

/** The assistant's hand in a post: it writes the text of all, or a network's own, in its place. */
export function useWriting(
  { now, change, tweak, reached }: PostEditor,
  onOwnText: (network: SocialNetwork) => void,
) {
  const writer = useSocialWriter()
  const [writing, setWriting] = useState<Writing>()
  const [undo, setUndo] = useState<() => void>()

  /** Whether something came of it. */
  async function write(requestOf: (text: string) => VexoWriteRequest, network?: SocialNetwork) {
    const { body, tweaks } = now()
    const text = network ? versionText(network, now()) : body
    if (!text.trim()) {
      toast('Write something first, then Vexo can help.')
      return false
    }
    const before = network ? (tweaks[network]?.text ?? '') : body
    const put = (text: string) => (network ? tweak(network, { text }) : change({ body: text }))
    if (network) onOwnText(network)

    const request = requestOf(text)
    setWriting({ action: request.action, network })
    const written = await writer.run(request, put)
    setWriting(undefined)
    put(written || before)
    // or its button would seem dead
    if (written === text.trim()) toast(request.action === 'fix' && writer.isByRules ? TIDY : UNCHANGED)
    else if (written) setUndo(() => () => put(before))
    return Boolean(written)
  }
  const fitTo = (network: SocialNetwork) => write(text => ({ action: 'tailor', text, network }), network)

  return {
    /** what it writes just now */
    writing,
    /** nothing of it is shown to those who can't ask it */
    isOffered: writer.ready || !writer.known,
    isByRules: writer.isByRules,
    tip: writer.isByRules
      ? 'Vexo can tidy it up and add hashtags below.'
      : 'Vexo can polish it, fix spelling and add hashtags below.',
    improve: (action: SimpleAction) => write(text => ({ action, text })),
    rewrite: (instruction: string) => write(text => ({ action: 'reframe', text, instruction })),
    fitTo,
    async fitAll() {
      const tooLong = reached.filter(network => network !== 'reddit' && isTooLong(network, now()))
      // one after the other, and none after a refusal
      for (const network of tooLong) if (!(await fitTo(network))) return
    },
    /** takes back the last text that it wrote */
    undo:
      undo && !writing
        ? () => {
            undo()
            setUndo(undefined)
          }
        : undefined,
  }
}

const UNCHANGED = 'Vexo left the text as it was.'
const TIDY =
  'Spaces and capitals are fine. Spelling takes an AI model, and none is connected to this service.'

export type WritingHelp = ReturnType<typeof useWriting>
