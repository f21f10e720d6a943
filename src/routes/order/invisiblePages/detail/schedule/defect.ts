/** What is wrong with the models of a case. Texts may be several, joined by "；", pictures are joined by ";". */
export interface Defect {
  name?: string
  /** Defects without one tell everything by their name. */
  explanation?: string
  suggestion?: string
  images?: string
  suggestionImages?: string
}
