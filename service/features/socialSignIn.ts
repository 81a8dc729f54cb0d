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
import { bare, on, refuseNewer, result, type Answer, type Feature, type ServiceRequest } from '../http';
import {
  accountOn,
  loginRecordOf,
  mainAccountOf,
  memberOf,
  membersOf,
  memberWithAccount,
  timeMinutesAgo,
  type Member,
} from '../members';
import { remembered } from '../memory';

/** A person as Kakao or Apple knows them. `token` is what the platform's SDK hands to the app. */
type Identity = { platform: SocialPlatform; token: string; email: string; samePersonAsMemberId?: number };

const identities = data.socialIdentities as Identity[];

const openNoncesOf = remembered(() => new Set<string>());
const usedTokensOf = remembered(() => new Set<string>());

const fail = (status: number, message: string) => refuseNewer(status, status, message);

const UNKNOWN_IDENTITY = fail(400, '소셜 계정을 확인할 수 없습니다.');

const present = (member: Member | undefined) => (member?.state === 'withdrawn' ? undefined : member);

const memberById = (request: ServiceRequest, id: unknown) =>
  present(membersOf(request).find((member) => member.id === Number(id)));

const ownerOf = (request: ServiceRequest, { platform, email }: Identity) =>
  present(memberWithAccount(request, platform, email));

/** A locked member stays out, whatever the way in. */
const admit = ({ signInRefusal }: Member, reply: Answer) =>
  signInRefusal ? fail(signInRefusal.status, signInRefusal.message) : reply;

/** The app writes its form bodies without percent-encoding: a "+" in an address is one. */
const fieldOf = ({ body }: ServiceRequest, name: string) =>
  new RegExp(`(?:^|&)${name}=([^&]*)`).exec(String(body ?? ''))?.[1];

const outcome = (body: SsoLoginResponse) => bare<typeof fetchKakaoLogin>(body);

function signOn(request: ServiceRequest, platform: SocialPlatform, token: unknown): Answer {
  const identity = identities.find((known) => known.platform === platform && known.token === token);
  if (!identity) return UNKNOWN_IDENTITY;
  const { email } = identity;

  const owner = ownerOf(request, identity);
  if (owner) return admit(owner, outcome({ status: 600, result: loginRecordOf(owner, request) }));

  const samePerson = memberById(request, identity.samePersonAsMemberId);
  if (!samePerson) return outcome({ status: 601, result: { platform, email } });

  const kavrinEmail = accountOn(samePerson, 'KAVRIN')?.email;
  const own = mainAccountOf(samePerson).platform;
  const existing = {
    // An e-mail account can be linked to the new identity. A social one is to be used as it is.
    platform: kavrinEmail || own === 'KAVRIN' ? platform : own,
    email,
    createdAt: timeMinutesAgo(samePerson.joinedMinutesAgo),
    idUser: samePerson.id,
    kavrinEmail,
  };
  return outcome({ status: 602, result: existing });
}

/** The request carries no proof of its own, so only the link that a sign-on would offer is made. */
function link(request: ServiceRequest): Answer {
  const member = memberById(request, fieldOf(request, 'idUser'));
  const identity = identities.find(
    ({ platform, email }) => platform === fieldOf(request, 'platform') && email === fieldOf(request, 'email'),
  );
  if (!member || identity?.samePersonAsMemberId !== member.id) return UNKNOWN_IDENTITY;
  const { platform, email } = identity;
  if (!accountOn(member, platform))
    member.accounts.push({ platform, email, main: false, linkedMinutesAgo: 0 });
  return admit(member, result<typeof requestSocialLoginSync>(loginRecordOf(member, request)));
}

/**
 * The end of a sign-in in a browser: "/login?token=kakao-member". Each text works once; more of them
 * are made with a dot and anything after it, "kakao-member.2".
 */
function redeem(request: ServiceRequest): Answer {
  const oneTimeToken = request.query.get('nonce') ?? '';
  const identity = identities.find(({ token }) => token === oneTimeToken.split('.')[0]);
  const owner = identity && ownerOf(request, identity);
  if (!owner || usedTokensOf(request).has(oneTimeToken)) return fail(401, '만료된 로그인 요청입니다.');
  usedTokensOf(request).add(oneTimeToken);
  return admit(owner, result<typeof fetchSocialUserInfo>(loginRecordOf(owner, request)));
}

/** Members ask about themselves only. */
const aboutMember =
  (handle: (member: Member, request: ServiceRequest) => Answer) => (request: ServiceRequest) => {
    const member = memberOf(request);
    if (!member) return fail(401, '로그인이 필요합니다.');
    return request.query.get('idUser') === String(member.id)
      ? handle(member, request)
      : fail(403, '다른 회원의 정보입니다.');
  };

export const socialSignIn: Feature = [
  on('newer', 'GET', 'api/auth/login', redeem),
  on('newer', 'GET', 'api/auth/sso/kakao/kavrin/login', (request) =>
    signOn(request, 'KAKAO', request.query.get('token')),
  ),
  on('newer', 'GET', 'api/auth/sso/nonce', (request) => {
    const nonce = randomUUID();
    openNoncesOf(request).add(nonce);
    return result<typeof fetchSSONonce>(nonce);
  }),
  on('newer', 'POST', 'api/auth/sso/apple/app', (request) =>
    openNoncesOf(request).delete(request.query.get('nonce') ?? '')
      ? signOn(request, 'APPLE', fieldOf(request, 'id_token'))
      : UNKNOWN_IDENTITY,
  ),
  on('newer', 'POST', 'api/auth/sso/sync', link),
  on(
    'newer',
    'DELETE',
    'api/auth/sso/unlink',
    aboutMember((member, { query }) => {
      const account = accountOn(member, query.get('platform') ?? '');
      if (!account || account.main) return fail(400, '연결을 해제할 수 없는 계정입니다.');
      member.accounts = member.accounts.filter((other) => other !== account);
      return result<null>(null);
    }),
  ),
  on(
    'newer',
    'GET',
    'api/auth/sso/sync/state',
    aboutMember(({ accounts }) =>
      result<typeof fetchSocialSyncState>({
        platformList: accounts.map(({ platform, main }) => ({
          platform,
          isSocialOnly: main && platform !== 'KAVRIN',
        })),
      }),
    ),
  ),
  on(
    'newer',
    'GET',
    'api/auth/sso/sync/account',
    aboutMember((member) => {
      const { email, platform } = mainAccountOf(member);
      return result<typeof fetchSocialSyncAccount>({ email, platform });
    }),
  ),
];
