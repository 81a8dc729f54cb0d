import { createObservable } from '../state/observable';

/**
 * The same screen can be open twice, such as two pickers above each other, but the store has room for the data of only
 * one. That one is the owner of this part of the store. This object has the owner of each part.
 *
 * An owner is the key of a route, or the `useId` of a component. An empty text means that there is no owner.
 */
const owners = createObservable<Readonly<Record<string, string>>>({});

/** Returns the owner of the shared state, or an empty text if it has none. */
export const getSharedStateOwner = (stateName: string) => owners.get()[stateName] ?? '';

/** True if the store contains this screen's data. Check this before you clear the data. */
export const isSharedStateOwner = (stateName: string, screenId: string) =>
  getSharedStateOwner(stateName) === screenId;

/** Makes this screen the owner of the shared state. With an empty ID, the state has no owner afterwards. */
export const claimSharedState = (stateName: string, screenId: string) =>
  owners.set({ ...owners.get(), [stateName]: screenId });

/** Like `isSharedStateOwner`, for a component that renders again when the owner changes. */
export const useIsSharedStateOwner = (stateName: string, screenId: string) =>
  owners.useValue((ownersByName) => ownersByName[stateName] === screenId);
