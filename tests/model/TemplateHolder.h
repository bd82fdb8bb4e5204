#pragma once

#include <memory>
#include <utility>

#include "model/entities/Templates.h"

/// Gives templates by id, as the client's catalogue does.
struct TemplateHolder final : Shared::Messages::Entities::Templates::IEquipTemplates {
    template <class Template>
    std::shared_ptr<Template> Add(const char* id)
    {
        auto added = std::make_shared<Template>();
        added->Id = id;
        Templates.Set(id, added);
        return added;
    }
    std::shared_ptr<Shared::Messages::Entities::Templates::IEntityTemplate>
    GetTemplate(std::string_view id) const override
    {
        return Templates.Get(id);
    }

    Shared::Map<Shared::Text, std::shared_ptr<Shared::Messages::Entities::Templates::IEntityTemplate>> Templates;
};
