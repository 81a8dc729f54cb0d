import type { Car } from '../../cars/catalogue';
import type { ServiceRequest } from '../../http';
import type { Member } from '../../members';

/** Who looks at which car, and where it would be registered. */
export type Visit = {
  request: ServiceRequest;
  car: Car;
  viewer?: Member;
  isBookmarked: boolean;
  city: string;
  /** Empty where only the city is known. */
  district: string;
};
