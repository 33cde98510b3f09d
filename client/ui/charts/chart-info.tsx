/*
 * Gives `InfoTip` one text as both its label and content.
 */
import { InfoTip } from '../info-tip'

export const ChartInfo = ({ text }: { text: string }) => <InfoTip label={text}>{text}</InfoTip>
