import { randomBytes } from 'node:crypto'

/** WeChat as the mall meets it: a code stands for one user's consent and is good for one exchange. */
export class WeChat {
  private codes = new Set<string>()
  private tokens = new Map<string, string>()
  private user = { openid: 'openid-local-1', unionid: 'unionid-local-1' }

  consent() {
    const code = randomBytes(16).toString('hex')
    this.codes.add(code)
    return code
  }

  exchange(code: string) {
    if (!this.codes.delete(code)) return
    const access_token = randomBytes(16).toString('hex')
    this.tokens.set(access_token, this.user.openid)
    return { ...this.user, access_token }
  }

  confirms = (accessToken: string, openid: string) => this.tokens.get(accessToken) === openid
}
