/*
 * Offers three ways to store how a person is shown: save a figure, drop it, or upload a photo. All
 * share one busy flag and one sequence, which writes first and then announces the change, shows a
 * message and calls onSaved.
 */
import { toast } from 'sonner'
import type { FigureChoice } from '../../../model/people/face'
import { raise } from '../../core/app-events'
import { saveWithFile } from '../../core/files'
import { photoToJpeg } from '../../core/photo-to-jpeg'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'

/** Saves how somebody shows in the app; every screen draws them anew. */
export function usePictureSaving(person: string, isOwn: boolean, onSaved: () => void) {
  const { busy, step } = useStep()
  const save = (write: () => Promise<unknown>, done: string) =>
    step('save', async () => {
      // If the write fails, nothing below runs: no event, no success message, and the dialog stays
      // open.
      await write()
      raise('vkx:faces')
      toast.success(done)
      onSaved()
    })
  return {
    busy: Boolean(busy),
    saveFigure: (figure: FigureChoice) =>
      save(
        () => rpc('people.avatar', person, figure),
        figure.use === 'photo'
          ? `${isOwn ? 'Your' : 'Their'} photo shows again.`
          : `Saved. ${isOwn ? 'Your' : 'Their'} character shows everywhere in VexoKX.`,
      ),
    // Sends null in place of a figure, which takes back the personal choice.
    dropFigure: () =>
      save(
        () => rpc('people.avatar', person, null),
        `Back to the character chosen for ${isOwn ? 'you' : 'them'}.`,
      ),
    savePhoto: (photo: File, figure: FigureChoice) =>
      save(
        async () => {
          // The upload must succeed before the avatar is switched to the photo; the figure is sent
          // along, so its parts are kept.
          await saveWithFile(await photoToJpeg(photo), ({ name, b64, mime }) =>
            rpc('people.upload', person, 'photo', name, b64, mime),
          )
          await rpc('people.avatar', person, { ...figure, use: 'photo' })
        },
        `${isOwn ? 'Your' : 'Their'} photo shows everywhere in VexoKX.`,
      ),
  }
}
