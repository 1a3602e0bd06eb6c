import { buyer, owner, staff } from '../src/common/session'
import { FileStore } from './fileStore'
import { People } from './people'
import { seedStore } from './seed'
import { seedPassword } from './seed/people'
import { Sessions } from './session'
import { SmsCodes } from './smsCodes'
import { WeChat } from './weChat'

/** The state of one running mall. */
export function openMall(say: (line: string) => void) {
  const store = seedStore()
  const { buyers, owners, assistants } = store
  return {
    store,
    people: new People({ [buyer]: buyers, [owner]: owners, [staff]: assistants }, seedPassword),
    sessions: new Sessions(),
    files: new FileStore(),
    smsCodes: new SmsCodes(say),
    weChat: new WeChat(),
  }
}

export type Mall = ReturnType<typeof openMall>
