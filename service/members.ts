import data from './data/members.json';
import { refuse, type ServiceReply, type ServiceRequest } from './http';

type Account = { platform: string; email: string };

export type Member = {
  id: number;
  nickname: string;
  authority: string;
  accounts: Account[];
  password?: string;
  certifiedDaysAgo?: number;
  remindPassword?: boolean;
  signInRefusal?: { status: number; message: string };
  testerUse?: string;
};

export const members = data.members as Member[];

const TOKEN = 'kavrin-member-';

/** Made from the member's id, so that browsers stay signed in when the service restarts. */
export const tokenOf = (member: Member) => TOKEN + member.id;

/** The member who sent the request, if its token is valid. */
export function memberOf({ headers }: Pick<ServiceRequest, 'headers'>): Member | undefined {
  const token = headers.authorization?.replace('Bearer ', '');
  return members.find((member) => tokenOf(member) === token && !member.signInRefusal);
}

/** A handler for members only: `forMember((member) => ok(…))`. Everybody else is refused. */
export const forMember =
  (handle: (member: Member, request: ServiceRequest) => ServiceReply | Promise<ServiceReply>) =>
  (request: ServiceRequest): ServiceReply | Promise<ServiceReply> => {
    const member = memberOf(request);
    return member ? handle(member, request) : refuse(401, '로그인이 필요합니다.');
  };

const DAY = 24 * 60 * 60 * 1000;

/** The data says how long ago things happened, so that it never looks old. */
export const dateDaysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString().slice(0, 10);
