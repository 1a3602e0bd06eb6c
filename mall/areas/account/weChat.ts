import { randomBytes } from 'node:crypto'
import { perMall } from '../../mall'

const lifetime = 5 * 60 * 1000

/** WeChat as the mall meets it: a code stands for one user's consent and is good for one exchange. */
class WeChat {
  private codes = new Set<string>()
  private tokens = new Map<string, number>()
  private user = { openid: 'openid-local-1', unionid: 'unionid-local-1' }

  constructor(private now: () => number) {}

  consent() {
    const code = randomBytes(16).toString('hex')
    this.codes.add(code)
    return code
  }

  exchange(code: string) {
    if (!this.codes.delete(code)) return
    const access_token = randomBytes(16).toString('hex')
    this.tokens.set(access_token, this.now() + lifetime)
    return { ...this.user, access_token }
  }

  /** The user whom a token stands for, provided that it is the one who is named. */
  confirmed(accessToken: string, openid: string) {
    const isGood = (this.tokens.get(accessToken) ?? 0) > this.now()
    return isGood && this.user.openid === openid ? this.user : undefined
  }
}

export const weChatOf = perMall(({ now }) => new WeChat(now))
