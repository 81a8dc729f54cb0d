import type { AxiosResponse } from 'axios';

/** What a request function of the client resolves to, failures left out. A record stands for itself. */
type Resolved<Asker> = Asker extends (...input: never[]) => Promise<infer Reply>
  ? Exclude<Reply, Error | null | undefined>
  : Asker;

type Unpacked<Reply> = Reply extends AxiosResponse<infer Body> ? NonNullable<Body> : Reply;

/** The body that the client's request function expects. A request without a function is named by its record. */
export type BodyFor<Asker> = Unpacked<Resolved<Asker>>;

/** The part of the body with that name. Many request functions have taken it out already. */
export type PartFor<Asker, Name extends string> = Name extends keyof BodyFor<Asker>
  ? Required<BodyFor<Asker>>[Name]
  : BodyFor<Asker>;
