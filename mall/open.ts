import { tellStory } from './areas/seed'
import { buildMall, type MallSenses } from './mall'

/** A running mall, as it is at the beginning of its story. */
export function openMall(senses?: MallSenses) {
  const mall = buildMall(senses)
  tellStory(mall)
  return mall
}
