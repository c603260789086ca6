import { type SubscriptionMethod, subscriptionEvents, withSubscriptions } from '../notifications/subscriptions';

/** Follows all that happens inside the engine. */
export class NotificationHttpClient extends withSubscriptions(...(Object.keys(subscriptionEvents) as SubscriptionMethod[])) {}
