/*
 * Signs in with Apple through the phone's plugin and converts either outcome to the app's own
 * shape: the answer gets other field names, and a failure becomes a `PlatformFailure`.
 */
import type { SignInScope } from '@capawesome/capacitor-apple-sign-in'
import type { AppleAnswer, PlatformFailure } from '../contract'
import { askPlugin } from './bridge'

/**
 * The position is the number handed on, so the order matters: 'LIKELY_REAL' gives 2, and a name
 * that isn't listed gives -1.
 */
const userStates = ['UNSUPPORTED', 'UNKNOWN', 'LIKELY_REAL']
const cancelled = 1001

export async function signInWithApple(): Promise<AppleAnswer> {
  const scopes = ['EMAIL', 'FULL_NAME'] as SignInScope[]
  const answer = await askPlugin(({ AppleSignIn }) => AppleSignIn.signIn({ scopes })).catch(refuse)
  const { user, email, givenName, familyName, authorizationCode, idToken, realUserStatus } = answer
  return {
    user,
    // Apple sends the names only at the first sign-in.
    fullName: { familyName: familyName ?? undefined, giveName: givenName ?? undefined, givenName: givenName ?? undefined },
    email: email ?? undefined,
    authorizationCode,
    identityToken: idToken,
    realUserStatus: realUserStatus && userStates.indexOf(realUserStatus),
  }
}

/**
 * A code that isn't numeric, such as 'UNIMPLEMENTED', becomes NaN. `askPlugin` has checked the
 * original code by then, so its toast still appears.
 */
function refuse({ code, message }: Error & { code?: string }): never {
  throw { errCode: code === 'SIGN_IN_CANCELED' ? cancelled : Number(code), errMsg: message } satisfies PlatformFailure
}
