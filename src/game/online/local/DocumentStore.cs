using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace online;

/// <summary>Keeps documents in a <see cref="DocumentFile"/>, each whole or not at all, also when the power goes.</summary>
internal sealed class DocumentStore(string path, Log log)
{
    private readonly DocumentFile _file = new(path, log);

    /// <summary>The documents that are asked for, as JSON, the oldest first.</summary>
    public IReadOnlyList<string> Find(DocumentRequest asked) =>
        _file.IsBegun ? _file.Read(file => FindRows(file, asked).Select(static row => row.Json).ToList()) : [];

    /// <summary>Returns the number of the new document.</summary>
    public long Insert(DocumentRequest asked)
    {
        string document = DocumentText.Write(asked.Document ?? throw new FormatException("There is no document to insert."));
        return _file.Change(file =>
        {
            // With RETURNING it would not be written before the answer is read, and then nobody waits for another program any more.
            using SqliteCommand insert = DocumentFile.Command(file,
                "INSERT INTO documents (database, collection, document) VALUES ($0, $1, $2); SELECT last_insert_rowid()",
                asked.Database, asked.Collection, document);
            return (long)insert.ExecuteScalar()!;
        });
    }

    /// <summary>Changes the first document that is asked for. False when there is none.</summary>
    public bool Update(DocumentRequest asked) => _file.IsBegun && _file.Change(file =>
    {
        if (FindRows(file, asked).FirstOrDefault() is not { } row) return false;

        DocumentPaths.Set(row.Document, asked.Changes, asked.Filter);
        string document = DocumentText.Write(row.Document);
        using SqliteCommand update = DocumentFile.Command(file, "UPDATE documents SET document = $0 WHERE id = $1", document, row.Id);
        return update.ExecuteNonQuery() == 1;
    });

    /// <summary>Throws away the first document that is asked for. False when there is none.</summary>
    public bool Delete(DocumentRequest asked) => _file.IsBegun && _file.Change(file =>
    {
        if (FindRows(file, asked).FirstOrDefault() is not { } row) return false;

        using SqliteCommand delete = DocumentFile.Command(file, "DELETE FROM documents WHERE id = $0", row.Id);
        return delete.ExecuteNonQuery() == 1;
    });

    private static IEnumerable<Row> FindRows(SqliteConnection file, DocumentRequest asked)
    {
        using SqliteCommand select = DocumentFile.Command(file,
            "SELECT id, document FROM documents WHERE database = $0 AND collection = $1 ORDER BY id", asked.Database, asked.Collection);
        using SqliteDataReader rows = select.ExecuteReader();
        while (rows.Read())
        {
            string json = rows.GetString(1);
            JsonObject document = JsonNode.Parse(json)!.AsObject();
            if (DocumentPaths.Matches(document, asked.Filter)) yield return new Row(rows.GetInt64(0), json, document);
        }
    }

    private sealed record Row(long Id, string Json, JsonObject Document);
}
