import { useRoute } from '@react-navigation/native';

/** The parameters of the screen's route. Links and pages open screens too, so any of them may be missing. */
export const useRouteParams = <Params extends object>() => (useRoute().params ?? {}) as Partial<Params>;
