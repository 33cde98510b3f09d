/** A ready-made setup for one trade, as lists show it. */
export interface IndustryPack {
  id: string
  name: string
  blurb: string
  /** the kinds of business that it fits */
  segments: string[]
  /** the heading under which it stands */
  group: string
  /** names a `PackIcon` */
  icon: string
  counts: { obligations: number; stages: number; journey: number }
}

export interface IndustryPackList {
  packs: IndustryPack[]
  /** ids of those that the company added */
  chosen: string[]
}

export interface IndustryPackDetail
  extends Pick<IndustryPack, 'id' | 'name' | 'blurb' | 'segments' | 'icon'> {
  obligations: PackFiling[]
  pipeline?: {
    /** what such companies call their sales meeting; empty where they have none */
    meeting_word: string
    stages: PackStage[]
    sources_of_leads: string[]
  }
  people?: {
    /** to collect when somebody joins */
    documents?: string[]
    trainings?: string[]
    journey?: { t: string }[]
  }
}

export interface PackFiling {
  id: string
  t: string
  /** how sure it is that it stands so in the law today */
  confidence: 'high' | 'medium' | 'low'
  auth: string
  /** how often it recurs, in words */
  rep: string
  due_note: string
  /** under which condition it applies, or empty */
  applies_if: string
  /** the company's filing rules have it already: there it is switched on, with nothing to approve */
  isRule: boolean
}

export interface PackStage {
  id: string
  t: string
  goal: string
}
