import { isAutoMarked, type StepBlock } from '../../../../model/hiring/steps'
import { toTenth } from '../../../../model/numbers'
import { plural } from '../../../../model/words'

/** What stands under a block's question on its card. */
export function stepBlockSummary(block: StepBlock, tries: number): string[] {
  const { type, options = [], words, answerSec, attempts = tries, targetWpm = 25, lang, points = 1 } = block
  const isChoice = type === 'quiz' || type === 'scenario'
  const isRecorded = type === 'video' || type === 'voice'
  return [
    isChoice && plural(options.filter(({ t }) => t.trim()).length, 'answer'),
    type === 'written' && words && `${words[0]}–${words[1]} words`,
    isRecorded && answerSec && `${lengthText(answerSec)}, ${plural(attempts, 'try', 'tries')}`,
    type === 'typing' && `${targetWpm} wpm, ${lang === 'bn' ? 'বাংলা' : 'English'}`,
    isAutoMarked(type) && plural(points, 'pt'),
    block.required === false && 'Optional',
  ].filter(fact => typeof fact === 'string' && fact !== '') as string[]
}

const lengthText = (seconds: number) => (seconds < 60 ? `${seconds} s` : `${toTenth(seconds / 60)} min`)
