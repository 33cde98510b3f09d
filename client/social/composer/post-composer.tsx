/*
 * Lays out the editor for one post: targets, body, pictures, network versions and campaign beside
 * a preview, with a footer below. The draft lives in usePostEditor; the panels get pieces of it
 * and hand edits back through change or tweak. Uploads and the writing help work on the same
 * editor, so what they bring lands in the same draft. The only state kept here is which networks
 * have a text of their own.
 */
import { CalendarOff, Trash2 } from 'lucide-react'
import { useState } from 'react'
import type { SocialNetwork } from '../../../model/social/networks'
import { NETWORK_ORDER } from '../../../model/social/networks'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { ComposerFooter } from './composer-footer'
import { ComposerPictures } from './composer-pictures'
import { FailedSends } from './failed-sends'
import { NetworkVersions } from './network-versions'
import { PostBody } from './post-body'
import { PostDialogHeader } from './post-dialog-header'
import { PostTargets } from './post-targets'
import { PreviewColumn } from './preview-column'
import { usePictureUpload } from './use-picture-upload'
import { type PostEditing, usePostEditor } from './use-post-editor'
import { useWriting } from './use-writing'
import { WritingBox } from './writing-box'

/** Where a post is written once for every network, looked at as each will show it, and sent or scheduled. */
export function PostComposer(props: PostEditing) {
  const { start, boot } = props
  // Undefined for a new post. Edits go to the draft and never to this, so the heading and the
  // Unschedule and Delete buttons follow the post as it was handed in.
  const { post } = start
  const editor = usePostEditor(props)
  const { draft, now, change, tweak, reached, busy } = editor
  // An upload may end many renders after it began, so the list is read through now() at that
  // moment. With draft.media, a picture added or removed meanwhile would be undone.
  const pictures = usePictureUpload(picture => change({ media: [...now().media, picture] }))
  // Filled once from the tweaks that already hold text, then kept apart from the draft: a network
  // just given its own text has none yet, and a list worked out from the draft would leave it out.
  const [withOwnText, setWithOwnText] = useState(() =>
    NETWORK_ORDER.filter(network => draft.tweaks[network]?.text),
  )
  // The Set keeps a network from being listed twice, so adding one that is already there changes
  // nothing.
  const addOwnText = (network: SocialNetwork) => setWithOwnText(all => [...new Set([...all, network])])
  const help = useWriting(editor, addOwnText)

  return (
    <>
      <PostDialogHeader
        title={!post ? 'New post' : post.status === 'scheduled' ? 'Scheduled post' : 'Edit post'}
      >
        {post?.status === 'scheduled' && (
          <Button
            variant="outline"
            size="sm"
            disabled={Boolean(busy)}
            onClick={() => editor.unschedule(post.id)}
          >
            <CalendarOff />
            Unschedule
          </Button>
        )}
        {post && (
          <Button
            variant="ghost"
            size="icon"
            aria-label="Delete post"
            title="Delete post"
            disabled={Boolean(busy)}
            onClick={() => editor.remove(post.id)}
          >
            <Trash2 />
          </Button>
        )}
      </PostDialogHeader>
      <div className="quiet-scroll min-h-0 grow overflow-y-auto overscroll-contain lg:flex lg:overflow-clip">
        <div className="quiet-scroll grid min-w-0 grow grid-cols-1 content-start gap-6 px-4 py-5 md:px-6 lg:overflow-y-auto">
          <FailedSends post={post} accounts={boot.accounts} />
          <PostTargets targets={draft.targets} boot={boot} onChange={targets => change({ targets })} />
          <div className="grid gap-3">
            <PostBody
              body={draft.body}
              reached={reached}
              isWritten={Boolean(help.writing && !help.writing.network)}
              tip={help.tip}
              onChange={body => change({ body })}
              onPictures={pictures.add}
              onUndo={help.undo}
            />
            {help.isOffered && <WritingBox help={help} draft={draft} reached={reached} />}
          </div>
          <ComposerPictures
            media={draft.media}
            uploads={pictures.busy}
            isGone={Boolean(post?.mediaGone)}
            onChange={media => change({ media })}
          />
          <NetworkVersions
            draft={draft}
            reached={reached}
            withOwnText={withOwnText}
            onOwnText={addOwnText}
            onSharedText={network => {
              // Both steps are needed. Without this one the network would still count as having
              // its own text until the composer is opened again.
              setWithOwnText(all => all.filter(other => other !== network))
              // Without this one the old text would stay in the draft and put the network back on
              // the list at the next opening. tweak merges, so a title or subreddit set for the
              // network stays.
              tweak(network, { text: '' })
            }}
            onTweak={tweak}
            help={help}
          />
          {boot.campaigns.length > 0 && (
            <Field label="Campaign">
              <FormSelect
                placeholder="None"
                options={boot.campaigns.map(({ id, name }) => [id, name] as const)}
                value={draft.campaignId ?? ''}
                onChange={id => change({ campaignId: id || null })}
              />
            </Field>
          )}
        </div>
        <PreviewColumn draft={draft} reached={reached} accounts={boot.accounts} />
      </div>
      <ComposerFooter
        editor={editor}
        isScheduled={post?.status === 'scheduled'}
        isWaiting={Boolean(help.writing) || pictures.busy.length > 0}
      />
    </>
  )
}
