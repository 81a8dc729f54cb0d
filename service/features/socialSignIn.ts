import { randomUUID } from 'node:crypto';

import type {
  fetchKakaoLogin,
  fetchSocialSyncAccount,
  fetchSocialSyncState,
  fetchSocialUserInfo,
  fetchSSONonce,
  requestSocialLoginSync,
} from '@/accounts/authApi';
import type { SocialPlatform, SsoLoginResponse } from '@/accounts/types';

import data from '../data/members.json';
import {
  answerWithBody,
  createRoute,
  refuseInNewApi,
  answerWithResult,
  type Answer,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import {
  findAccount,
  toLoginRecord,
  getMainAccount,
  findSignedInMember,
  membersOf,
  findMemberByAccount,
  timeMinutesAgo,
  type Member,
} from '../members';
import { createServiceState } from '../memory';

/**
 * An account at Kakao or Apple. The app gets `token` from the platform's SDK. `samePersonAsMemberId` is set if the owner
 * of the account is already a member, but has not linked this account yet.
 */
type Identity = { platform: SocialPlatform; token: string; email: string; samePersonAsMemberId?: number };

const identities = data.socialIdentities as Identity[];

const openNoncesOf = createServiceState(() => new Set<string>());
const usedTokensOf = createServiceState(() => new Set<string>());

const refuseSignIn = (status: number, message: string) => refuseInNewApi(status, status, message);

const UNKNOWN_IDENTITY = refuseSignIn(400, '소셜 계정을 확인할 수 없습니다.');

const ignoreIfWithdrawn = (member: Member | undefined) =>
  member?.state === 'withdrawn' ? undefined : member;

const findMemberById = (request: ServiceRequest, id: unknown) =>
  ignoreIfWithdrawn(membersOf(request).find((member) => member.id === Number(id)));

const findIdentityOwner = (request: ServiceRequest, { platform, email }: Identity) =>
  ignoreIfWithdrawn(findMemberByAccount(request, platform, email));

/** Returns the reply to a sign-in, or a refusal if the member is locked. */
const replyUnlessLocked = ({ signInRefusal }: Member, reply: Answer) =>
  signInRefusal ? refuseSignIn(signInRefusal.status, signInRefusal.message) : reply;

/** A field of a form body. The app sends forms without percent-encoding, so a "+" is really a plus and not a space. */
const readFormField = ({ body }: ServiceRequest, name: string) =>
  new RegExp(`(?:^|&)${name}=([^&]*)`).exec(String(body ?? ''))?.[1];

const answerWithLoginOutcome = (body: SsoLoginResponse) => answerWithBody<typeof fetchKakaoLogin>(body);

/**
 * Signs in with a social account. The answer has one of three states: 600 for a member who is signed in now, 601 for a
 * new person who can sign up, and 602 for a member who has another account and can link this one.
 */
function signInWithIdentity(request: ServiceRequest, platform: SocialPlatform, token: unknown): Answer {
  const identity = identities.find((known) => known.platform === platform && known.token === token);
  if (!identity) return UNKNOWN_IDENTITY;
  const { email } = identity;

  const owner = findIdentityOwner(request, identity);
  if (owner)
    return replyUnlessLocked(
      owner,
      answerWithLoginOutcome({ status: 600, result: toLoginRecord(owner, request) }),
    );

  const samePerson = findMemberById(request, identity.samePersonAsMemberId);
  if (!samePerson) return answerWithLoginOutcome({ status: 601, result: { platform, email } });

  const kavrinEmail = findAccount(samePerson, 'KAVRIN')?.email;
  const mainPlatform = getMainAccount(samePerson).platform;
  const existing = {
    // A member with an e-mail account can link the new social account. Others have to sign in with their main account.
    platform: kavrinEmail || mainPlatform === 'KAVRIN' ? platform : mainPlatform,
    email,
    createdAt: timeMinutesAgo(samePerson.joinedMinutesAgo),
    idUser: samePerson.id,
    kavrinEmail,
  };
  return answerWithLoginOutcome({ status: 602, result: existing });
}

/**
 * Links a social account to a member. The request doesn't prove who has sent it, so the service only makes links that
 * `signInWithIdentity` would offer.
 */
function linkIdentity(request: ServiceRequest): Answer {
  const member = findMemberById(request, readFormField(request, 'idUser'));
  const identity = identities.find(
    ({ platform, email }) =>
      platform === readFormField(request, 'platform') && email === readFormField(request, 'email'),
  );
  if (!member || identity?.samePersonAsMemberId !== member.id) return UNKNOWN_IDENTITY;
  const { platform, email } = identity;
  if (!findAccount(member, platform))
    member.accounts.push({ platform, email, main: false, linkedMinutesAgo: 0 });
  return replyUnlessLocked(
    member,
    answerWithResult<typeof requestSocialLoginSync>(toLoginRecord(member, request)),
  );
}

/**
 * Completes a social sign-in in a browser, which leads to "/login?token=kakao-member". Each token works only once. To get
 * another token for the same account, add a dot and any text: "kakao-member.2".
 */
function redeemOneTimeToken(request: ServiceRequest): Answer {
  const oneTimeToken = request.query.get('nonce') ?? '';
  const identity = identities.find(({ token }) => token === oneTimeToken.split('.')[0]);
  const owner = identity && findIdentityOwner(request, identity);
  if (!owner || usedTokensOf(request).has(oneTimeToken))
    return refuseSignIn(401, '만료된 로그인 요청입니다.');
  usedTokensOf(request).add(oneTimeToken);
  return replyUnlessLocked(
    owner,
    answerWithResult<typeof fetchSocialUserInfo>(toLoginRecord(owner, request)),
  );
}

/** Wraps a handler for requests with a member's id in `idUser`. Members can send only their own id. */
const requireOwnUserId =
  (handle: (member: Member, request: ServiceRequest) => Answer) => (request: ServiceRequest) => {
    const member = findSignedInMember(request);
    if (!member) return refuseSignIn(401, '로그인이 필요합니다.');
    return request.query.get('idUser') === String(member.id)
      ? handle(member, request)
      : refuseSignIn(403, '다른 회원의 정보입니다.');
  };

export const socialSignIn: Feature = [
  createRoute('newer', 'GET', 'api/auth/login', redeemOneTimeToken),
  createRoute('newer', 'GET', 'api/auth/sso/kakao/kavrin/login', (request) =>
    signInWithIdentity(request, 'KAKAO', request.query.get('token')),
  ),
  createRoute('newer', 'GET', 'api/auth/sso/nonce', (request) => {
    const nonce = randomUUID();
    openNoncesOf(request).add(nonce);
    return answerWithResult<typeof fetchSSONonce>(nonce);
  }),
  createRoute('newer', 'POST', 'api/auth/sso/apple/app', (request) =>
    openNoncesOf(request).delete(request.query.get('nonce') ?? '')
      ? signInWithIdentity(request, 'APPLE', readFormField(request, 'id_token'))
      : UNKNOWN_IDENTITY,
  ),
  createRoute('newer', 'POST', 'api/auth/sso/sync', linkIdentity),
  createRoute(
    'newer',
    'DELETE',
    'api/auth/sso/unlink',
    requireOwnUserId((member, { query }) => {
      const account = findAccount(member, query.get('platform') ?? '');
      if (!account || account.main) return refuseSignIn(400, '연결을 해제할 수 없는 계정입니다.');
      member.accounts = member.accounts.filter((other) => other !== account);
      return answerWithResult<null>(null);
    }),
  ),
  createRoute(
    'newer',
    'GET',
    'api/auth/sso/sync/state',
    requireOwnUserId(({ accounts }) =>
      answerWithResult<typeof fetchSocialSyncState>({
        platformList: accounts.map(({ platform, main }) => ({
          platform,
          isSocialOnly: toYesNo(main && platform !== 'KAVRIN'),
        })),
      }),
    ),
  ),
  createRoute(
    'newer',
    'GET',
    'api/auth/sso/sync/account',
    requireOwnUserId((member) => {
      const { email, platform } = getMainAccount(member);
      return answerWithResult<typeof fetchSocialSyncAccount>({ email, platform });
    }),
  ),
];
