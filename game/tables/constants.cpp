#include "game/tables/constants.h"

const AppConst_Property& Const_DataGetter::Data() {
  if (!data) {
    static const AppConst_Property zeros;
    AppConst_Property read;
    if (!ember::ReadTableRecord("AppConst", ember::TypeOf<AppConst_Property>(), &read)) return zeros;
    data = std::move(read);
  }
  return *data;
}
