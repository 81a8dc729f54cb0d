import type { Car } from '../../cars/catalogue';
import type { ServiceRequest } from '../../http';
import type { Member } from '../../members';

/** A request for a car's page: who views it, the car, and the place where the car would be registered. */
export type Visit = {
  request: ServiceRequest;
  car: Car;
  viewer?: Member;
  isBookmarked: boolean;
  city: string;
  /** An empty text if only the city is known. */
  district: string;
};
