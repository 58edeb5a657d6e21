/*
 * Properties enlist themselves with their record when constructed; bindAll() then fills those the
 * data names and leaves the others untouched.
 */
#include "core/BaseEntity.h"

BaseProperty::BaseProperty(BaseEntity* record, const char* name) : name_(name) { record->properties_.push_back(this); }

void BaseEntity::bindAll(const Value& data) {
  for (BaseProperty* property : properties_)
    if (const Value& value = data[property->name()]; value.exists()) property->read(value);
}
